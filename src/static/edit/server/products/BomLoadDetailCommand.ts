import type { BomData } from '@edit/catalog/products/BomData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { LoadingDisplayCommand } from '@edit/framework/session/LoadingDisplayCommand';
import { MaterialListLoadDataCommand } from '../materials/MaterialListLoadDataCommand';
import { runLoads } from '../runLoads';
import { CornerListLoadDataCommand } from '../schemes/CornerListLoadDataCommand';
import { OrderOptionListLoadDataCommand } from '../schemes/OrderOptionListLoadDataCommand';
import { PackCornerListLoadDataCommand } from './PackCornerListLoadDataCommand';
import { PackListLoadDataCommand } from './PackListLoadDataCommand';

/**
 * Whether a series has all that it is drawn with.
 * @param posts also its corner posts
 */
export const isDetailed = (series: BomData, posts = true): boolean =>
  series.packsSetted && (series.cornersSetted || !posts) && series.materialsSetted && series.orderOptionsSetted;

/** Loads what a series still lacks to be drawn with. */
export class BomLoadDetailCommand extends DWCommand {
  /** Series that are being loaded before the user's eyes. They share one view, which the last of them hides. */
  private static shown = 0;
  // As of a load: whether some answer hasn't come, and whether all were good.
  lost = false;
  success = true;

  /**
   * @param changeLoading shows the user that something is loading
   * @param posts also its corner posts, with all that belongs to them
   */
  constructor(
    private readonly series: BomData,
    private readonly changeLoading = true,
    private readonly posts = true,
  ) {
    super({ sync: false, revokable: false });
  }

  override async processExecute(): Promise<void> {
    const { series } = this;
    const packs = series.packsSetted
      ? []
      : [new PackListLoadDataCommand(series), new PackCornerListLoadDataCommand(series)];
    const loads: (DWCommand & { readonly lost?: boolean; readonly success?: boolean })[] = [...packs];
    if (!series.cornersSetted && this.posts) loads.push(new CornerListLoadDataCommand(series, 3));
    if (!series.materialsSetted) loads.push(new MaterialListLoadDataCommand(series));
    if (!series.orderOptionsSetted) loads.push(new OrderOptionListLoadDataCommand(series));
    if (!loads.length) return;
    const { changeLoading } = this;
    if (changeLoading && BomLoadDetailCommand.shown++ === 0)
      await runLoads([new LoadingDisplayCommand(true, '加载系列数据...')]);
    await runLoads(loads);
    if (changeLoading && --BomLoadDetailCommand.shown === 0) await runLoads([new LoadingDisplayCommand(false)]);
    this.lost = loads.some(({ lost }) => lost);
    this.success = loads.every(({ success }) => success !== false);
    if (packs.some(({ lost }) => lost)) series.packsSetted = false; // one list alone marks both as loaded
  }
}
