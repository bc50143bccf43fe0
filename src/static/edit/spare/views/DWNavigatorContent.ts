import { inEditor } from '@edit/framework/registries/inEditor';
import { Surface } from '@edit/views/canvas/Surface';

/** A plain display object that knows the editor. */
export class DWNavigatorContent extends inEditor(Surface) {}
