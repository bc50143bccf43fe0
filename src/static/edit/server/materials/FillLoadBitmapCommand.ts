/*
 * Loads the image at a fill's source through the shared texture pool and stores it in both
 * diffuseData and diffuseBytes; a load that yields nothing sets both to null.
 */
import type { ProfileFillData } from '@edit/catalog/materials/ProfileFillData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { TextureLoaderPool } from '../http/TextureLoaderPool';

/** The picture of glass, a screen or a mesh. */
export class FillLoadBitmapCommand extends DWCommand {
  constructor(protected readonly fill: ProfileFillData) {
    super({ sync: false, revokable: false });
  }

  override async processExecute(): Promise<void> {
    const { fill } = this;
    fill.diffuseData = fill.diffuseBytes = (await TextureLoaderPool.instance.load(fill.source)) || null;
  }
}
