import type { D3MetalData } from '@edit/catalog/materials/D3MetalData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import type { D3ModelLoader } from '@edit/model3d/scene/D3ModelLoader';
import { D3MetalLoadCommand } from '@edit/server/materials/D3MetalLoadCommand';
import { runLoads } from '@edit/server/runLoads';

/** 3D models of hardware, by the id that parts have as `source`. They stay until the editor is left. */
export class D3MetalLogic extends DWLogic {
  private readonly metals = new Map<string, D3MetalData>();

  getMetal(id: string): D3MetalData | null {
    return this.metals.get(id) ?? null;
  }

  /**
   * Loads the models that aren't there yet. One that can't be had is told, and the others come all the same.
   * @returns false when no answer has come about some of them
   */
  async loadMetals(ids: readonly string[]): Promise<boolean> {
    const command = new D3MetalLoadCommand(ids.filter((id) => !this.metals.has(id)));
    await runLoads([command]);
    const answers = await Promise.all(command.metals.map((metal) => this.loadData(metal)));
    return !command.lost && !answers.includes(false);
  }

  private async loadData(metal: D3MetalData): Promise<boolean> {
    const { glb } = metal.files;
    if (glb) {
      let loader: D3ModelLoader | null = null;
      try {
        loader = new (await import('@edit/model3d/scene/D3ModelLoader')).D3ModelLoader();
        metal.object = await loader.load(glb);
      } catch (error) {
        console.warn(error);
        CVPrompt.show(`五金ID：${metal.id}，模型文件加载失败！`); // the next view asks again
        return loader?.lost === false;
      }
    }
    metal.isLoaded = true;
    this.metals.set(metal.id, metal);
    return true;
  }
}
