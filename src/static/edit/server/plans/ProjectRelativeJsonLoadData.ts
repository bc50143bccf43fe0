import { OrderOptionData } from '@edit/document/parts/OrderOptionData';
import { PriceData } from '@edit/document/plan/PriceData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { DataUtil } from '@edit/framework/utils/DataUtil';
import { loadFile } from '../http/loadFile';

type FileKind = 'price' | 'priceForStore' | 'orderOption';

const ADDRESSES = {
  price: 'priceURL',
  priceForStore: 'priceForStoreURL',
  orderOption: 'orderOptionURL',
} as const;

/**
 * One of the documents that the server keeps beside a plan. When it doesn't come, the plan stays without: an empty one
 * would replace the stored one with the next save.
 */
export class ProjectRelativeJsonLoadData extends DWCommand {
  /** Whether the document has come. */
  success = false;
  /** Whether the server may still have it. */
  lost = false;

  constructor(
    private readonly target: ProjectData,
    private readonly kind: FileKind,
  ) {
    super({ sync: false, revokable: false });
  }

  override async processExecute(): Promise<void> {
    const { target: plan, kind } = this;
    const file = await loadFile(plan[ADDRESSES[kind]]);
    this.lost = file === null;
    if (!file) return void CVPrompt.show(kind === 'orderOption' ? '订单选项加载失败！' : '报价单加载失败！');
    if (kind === 'orderOption') plan.orderOptions = DataUtil.resolveArr(null, file, OrderOptionData) ?? [];
    else plan[kind] = new PriceData(file);
    this.success = true;
  }
}
