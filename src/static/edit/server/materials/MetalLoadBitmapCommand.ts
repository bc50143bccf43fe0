/*
 * Loads a hardware item's image through the shared texture pool into bitmapData and logs the
 * item's number once there is a picture. A null item, or one without an image, ends at once and
 * changes nothing.
 */
import type { ProfileMetalData } from '@edit/catalog/materials/ProfileMetalData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { Logger } from '@edit/framework/messages/Logger';
import { TextureLoaderPool } from '../http/TextureLoaderPool';

/** The picture of a hardware item. */
export class MetalLoadBitmapCommand extends DWCommand {
  constructor(private readonly metal: ProfileMetalData | null) {
    super({ sync: false, revokable: false });
  }

  override async processExecute(): Promise<void> {
    const { metal } = this;
    if (!metal?.image) return;
    metal.bitmapData = (await TextureLoaderPool.instance.load(metal.image)) || null;
    if (metal.bitmapData) Logger.log(`metal number:${metal.number}`);
  }
}
