import type { D3MetalData } from '@edit/catalog/materials/D3MetalData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { D3MetalLoadCommand } from '@edit/server/materials/D3MetalLoadCommand';
import { runLoads } from '@edit/server/runLoads';

/** 3D models of hardware, by the id that parts have as `source`. They stay until the editor is left. */
export class D3MetalLogic extends DWLogic {
  private readonly metals = new Map<string, D3MetalData>();

  getMetal(id: string): D3MetalData | null {
    return this.metals.get(id) ?? null;
  }

  /** Loads the models that aren't there yet. One that can't be had is told, and the others come all the same. */
  async loadMetals(ids: readonly string[]): Promise<void> {
    const command = new D3MetalLoadCommand(ids.filter((id) => !this.metals.has(id)));
    await runLoads([command]);
    await Promise.all(command.metals.map((metal) => this.loadData(metal)));
  }

  private async loadData(metal: D3MetalData): Promise<void> {
    const { glb } = metal.files;
    if (glb) {
      try {
        const { D3ModelLoader } = await import('@edit/model3d/scene/D3ModelLoader');
        metal.object = await new D3ModelLoader().load(glb);
      } catch (error) {
        console.warn(error);
        return void CVPrompt.show(`五金ID：${metal.id}，模型文件加载失败！`); // the next view asks again
      }
    }
    metal.isLoaded = true;
    this.metals.set(metal.id, metal);
  }
}
