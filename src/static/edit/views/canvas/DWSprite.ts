import { inEditor } from '@edit/framework/registries/inEditor';
import { H5Sprite } from './H5Sprite';

const NONE: readonly string[] = [];
const SCALED: readonly string[] = ['IInverseScale'];

/** Base of the design's views, rulers and handles. */
export class DWSprite extends inEditor(H5Sprite) {
  /** Names of the interfaces it has, see `TypeUtil`. */
  get discriminator(): readonly string[] {
    return 'inverseScale' in this ? SCALED : NONE;
  }

  /** The root of all that is shown. */
  get stage(): H5Sprite {
    return this.config.stage as H5Sprite;
  }
}
