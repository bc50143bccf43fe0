import type { ModelingData } from '@edit/catalog/products/ModelingData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { BomLoadDetailCommand } from '@edit/server/products/BomLoadDetailCommand';
import { ModelingLoadJsonCommand } from '@edit/server/products/ModelingLoadJsonCommand';
import { runLoads } from '@edit/server/runLoads';

/** The empty model. */
const NONE = '0';

/** Leads from the window library to a plan on the canvas. */
export class ModelingCreateProjectCommand extends DWCommand {
  /**
   * @param modeling the empty model starts an empty plan for the current product
   * @param fromType a `LibraryFlow`, for when the library has to be shown again
   * @param clearOrder whether the plan leaves the open order
   */
  constructor(
    readonly modeling: ModelingData,
    readonly fromType = 0,
    readonly clearOrder = false,
  ) {
    super({ sync: false, revokable: false });
  }

  override processExecute(): Promise<void> {
    return this.modeling.id === NONE ? this.startEmpty() : this.openModel();
  }

  private async startEmpty(): Promise<void> {
    const { bom, product } = this.config;
    const { design, modeling, navigator, project } = this.logics;
    if (!product.data) return void CVPrompt.show('请选择左侧的品牌，系列与产品！');
    modeling.displayView(false);
    const release = design.holdLoading('正在加载数据，请稍后...');
    if (bom.data) await runLoads([new BomLoadDetailCommand(bom.data)]);
    release();
    design.switchMode('editor');
    navigator.switchTab();
    project.create(null, this.clearOrder);
  }

  private async openModel(): Promise<void> {
    const { clearOrder, fromType, modeling: model } = this;
    const { design, modeling, project } = this.logics;
    design.displayLoading(true, '正在打开窗型，请稍后...');
    modeling.displayView(false);
    await runLoads([new ModelingLoadJsonCommand(model)]);
    if (model.json) return project.open(model, { close: clearOrder });
    project.leaving.stay();
    CVPrompt.show('窗型库方案数据加载失败！');
    design.displayLoading(false);
    modeling.displayView(true, fromType, clearOrder);
  }
}
