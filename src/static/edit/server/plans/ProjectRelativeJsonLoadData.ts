import { OrderOptionData } from '@edit/document/parts/OrderOptionData';
import { PriceData } from '@edit/document/plan/PriceData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { DataUtil } from '@edit/framework/utils/DataUtil';
import { requestFile } from '../http/loadFile';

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
  /** Whether it has come, but can't be read. */
  damaged = false;

  constructor(
    private readonly target: ProjectData,
    private readonly kind: FileKind,
  ) {
    super({ sync: false, revokable: false });
  }

  override async processExecute(): Promise<void> {
    const { target: plan, kind } = this;
    const outcome = await requestFile(plan[ADDRESSES[kind]]);
    const file = typeof outcome === 'object' ? outcome.file : null;
    const isSheet = kind !== 'orderOption';
    // A sheet without its list of lines would count as one that comes to nothing.
    this.damaged = outcome === 'damaged' || (isSheet && file !== null && !('items' in file));
    this.lost = outcome === 'lost' || this.damaged;
    if (!file || this.damaged) return void CVPrompt.show(isSheet ? '报价单加载失败！' : '订单选项加载失败！');
    if (isSheet) plan[kind] = new PriceData(file);
    else plan.orderOptions = DataUtil.resolveArr(null, file, OrderOptionData) ?? [];
    this.success = true;
  }

  /** The plan goes on without it; the next save stores another one. */
  giveUp(): void {
    this.target[ADDRESSES[this.kind]] = '';
  }
}
