import { inEditor } from '@edit/framework/registries/inEditor';
import { H5Sprite } from './H5Sprite';

/** Base of large components that are views of their own. */
export class DWUIComponent extends inEditor(H5Sprite) {}
