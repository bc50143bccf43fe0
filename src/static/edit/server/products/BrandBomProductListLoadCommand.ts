import { BomData } from '@edit/catalog/products/BomData';
import { BrandData } from '@edit/catalog/products/BrandData';
import { ProductData } from '@edit/catalog/products/ProductData';
import type { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import type { JsonMap } from '@edit/framework/records/VO';
import { RunMode } from '@edit/framework/session/RunMode';
import { DealerListLoadDataCommand } from '../business/DealerListLoadDataCommand';
import { LoadDataCommand } from '../http/LoadDataCommand';
import type { Reply } from '../http/Reply';
import { START_QUESTIONS } from '../http/START_QUESTIONS';
import { collect, kindOf } from './seriesSources';

const listOf = (value: unknown): readonly JsonMap[] => (Array.isArray(value) ? (value as JsonMap[]) : []);

/** The record that is there already, else the new one. */
function keep<T extends { id: string }>(holder: KeyedCollection<T>, record: T): T {
  const held = holder.get(record.id);
  if (!held) holder.set(record.id, record);
  return held ?? record;
}

/** The brands of one kind of list, with their series and products. */
export class BrandBomProductListLoadCommand extends LoadDataCommand {
  /** @param type a BrandType */
  constructor(private readonly type: string) {
    super({ revokable: false });
  }

  override processExecute(): void {
    this.logics.design.changeLoadingContent('加载品牌数据...');
    this.processLoad(...START_QUESTIONS.brands(this.config, this.type));
  }

  override processResult(reply: Reply): void {
    const datas = this.payloadOf(reply);
    const { brand, runMode } = this.config;
    if (Array.isArray(datas)) {
      const brands = listOf(datas).map((raw) => this.enterBrand(raw));
      for (const each of brands) this.shareSeries(each, brands);
      const kind = kindOf(this.type);
      if (kind) {
        brand[kind.brands] = brands;
        brand[kind.loaded] = true;
      }
      collect(this.type, brands);
    }
    const first = brand.list.getItemAt(0);
    if (runMode === RunMode.ERP && first) new DealerListLoadDataCommand(true, '', first.id).execute();
    this.commandEnd();
  }

  private enterBrand({ productsys, children, ...raw }: JsonMap): BrandData {
    const brand = keep(this.config.brand.list, new BrandData(raw));
    const sent = productsys ?? children;
    if (!sent) return brand;
    const series = listOf(sent).map((one) => this.enterSeries(one));
    brand.bomsCurrent = series;
    const kind = kindOf(this.type);
    if (kind) {
      brand[kind.boms] = series;
      brand[kind.setted] = true;
    }
    collect(this.type, series);
    return brand;
  }

  private enterSeries({ products, children, ...raw }: JsonMap): BomData {
    const series = keep(this.config.bom.list, new BomData(raw));
    const sent = products ?? children;
    if (!sent) return series;
    series.productsCurrent = listOf(sent).map((one) => keep(this.config.product.list, new ProductData(one)));
    const kind = kindOf(this.type);
    if (kind) series[kind.products] = series.productsCurrent;
    return series;
  }

  /** A series may be listed under further brands. */
  private shareSeries(brand: BrandData, brands: readonly BrandData[]): void {
    const kind = kindOf(this.type);
    if (kind) {
      const own = (brand[kind.boms] ??= []);
      for (const other of brands)
        if (other !== brand)
          for (const series of other[kind.boms] ?? [])
            if (series.fs_brand_id.split(',').includes(brand.id) && !own.includes(series)) own.push(series);
    }
    brand.bomsTag = [...brand.bomsCurrent];
  }
}
