import type { BomData } from '@edit/catalog/products/BomData';
import type { BrandData } from '@edit/catalog/products/BrandData';
import { BrandType } from '@edit/codes/BrandType';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { LoadDataCommand } from '../http/LoadDataCommand';
import { ProductListLoadDataCommand } from './ProductListLoadDataCommand';

/** Records without a sort number come last. */
const bySN = (a: { sn: number }, b: { sn: number }): number => (b.sn || 0) - (a.sn || 0);

/** Makes a series one of the user's favourites, or no longer. */
export class BomCollectCommand extends LoadDataCommand {
  /** @param type "1" makes it one, "2" takes it out */
  constructor(
    private readonly series: BomData,
    private readonly type: '1' | '2' = '1',
  ) {
    super({ revokable: false });
  }

  override processExecute(): void {
    const { series, type } = this;
    const brand = type === '1' && series.brand ? { brand_id: series.brand.id } : {};
    this.processChange(`${this.config.erpHost}api/sys_collect/addsys`, { sys_id: series.id, type, ...brand });
  }

  override processResult(): void {
    const { series, type } = this;
    const { brand } = series;
    series.collected = type === '1';
    if (type === '1') {
      if (brand) this.add(brand);
      if (!series.collectSetted) new ProductListLoadDataCommand(series, BrandType.COLLECT).execute();
      CVPrompt.show(`【${series.label}】系列已加入收藏列表！`);
    } else {
      if (brand?.bomsCollect) this.remove(brand, brand.bomsCollect);
      CVPrompt.show(`【${series.label}】系列取消收藏成功！`);
    }
    this.commandEnd();
  }

  private add(brand: BrandData): void {
    const holder = this.config.brand;
    brand.collected = true;
    brand.bomsCollect = [...new Set([...(brand.bomsCollect ?? []), this.series])].sort(bySN);
    if (holder.collectLoaded) holder.collectList = [...new Set([...holder.collectList, brand])].sort(bySN);
  }

  private remove(brand: BrandData, collected: readonly BomData[]): void {
    const holder = this.config.brand;
    brand.bomsCollect = collected.filter((series) => series !== this.series);
    if (brand.bomsCollect.length) return;
    brand.collected = false;
    if (holder.collectLoaded) holder.collectList = holder.collectList.filter((other) => other !== brand);
  }
}
