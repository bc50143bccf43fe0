import type { ModelingData } from '@edit/catalog/products/ModelingData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { BomLoadDetailCommand } from '@edit/server/loaders/BomLoadDetailCommand';
import { runLoads } from '@edit/server/loaders/runLoads';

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
    super(false, false);
  }

  override async processExecute(): Promise<void> {
    const { bom, product } = this.config;
    const { design, modeling, project } = this.logics;
    if (!product.data) return void CVPrompt.show('请选择左侧的品牌，系列与产品！');
    modeling.displayView(false);
    design.displayLoading(true, '正在加载数据，请稍后...');
    if (bom.data) await runLoads([new BomLoadDetailCommand(bom.data)]);
    design.displayLoading(false);
    design.switchMode('editor');
    project.create(null, this.clearOrder);
  }
}
