import type { MaterialData } from '@edit/catalog/materials/MaterialData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { TextureLoaderPool } from '../http/TextureLoaderPool';

/** The picture of a colour; its normal map only when it has no other. */
export class MaterialLoadBitmapCommand extends DWCommand {
  process: 'diffuse' | 'normal' = 'diffuse';

  constructor(private readonly material: MaterialData) {
    super({ sync: false, revokable: false });
  }

  /** One for each colour that has no picture yet. */
  static forMissing(colours: Iterable<MaterialData | null | undefined>): MaterialLoadBitmapCommand[] {
    return [...new Set(colours)].flatMap((colour) =>
      colour && !colour.diffuseData ? [new MaterialLoadBitmapCommand(colour)] : [],
    );
  }

  override async processExecute(): Promise<void> {
    const { material } = this;
    this.process = material.diffuse ? 'diffuse' : 'normal';
    const url = material[this.process];
    if (!url) return;
    const texture = (await TextureLoaderPool.instance.load(url)) || null;
    if (this.process === 'diffuse') material.diffuseData = material.diffuseBytes = texture;
    else material.normalData = material.normalBytes = texture;
  }
}
