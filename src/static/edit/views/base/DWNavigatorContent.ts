import { inEditor } from '@edit/framework/registries/inEditor';
import { Surface } from './Surface';

/** A plain display object that knows the editor. */
export class DWNavigatorContent extends inEditor(Surface) {}
