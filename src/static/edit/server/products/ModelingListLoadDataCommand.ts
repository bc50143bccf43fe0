import { ModelingData } from '@edit/catalog/products/ModelingData';
import type { ModelingTypeData } from '@edit/catalog/products/ModelingTypeData';
import { parseMap } from '@edit/framework/records/VO';
import type { DWConfig } from '@edit/framework/session/DWConfig';
import { LoadDataCommand } from '../http/LoadDataCommand';
import type { Reply } from '../http/Reply';
import type { Fields } from '../http/request';
import { given } from '../requestIDs';

const idOf = (type: ModelingTypeData | null): string => (type && type.id !== '0' ? type.id : '');

/** A page of the window library. */
export class ModelingListLoadDataCommand extends LoadDataCommand {
  /** Where the models go. When it has been replaced meanwhile, others are wanted. */
  private list: ModelingData[] | null = null;

  /** @param wanted the fields to ask with; without any, the filter of the library's browser */
  constructor(private readonly wanted: Fields | null = null) {
    super({ revokable: false });
  }

  override processExecute(): void {
    this.list = this.config.modeling.list;
    const url = `${this.config.erpHost}api/window_library/secondlist`;
    this.processLoad(url, this.wanted ?? ModelingListLoadDataCommand.filter(this.config), { cache: true });
  }

  /** What the library's browser asks for. */
  static filter({ modeling, runMode }: DWConfig): Fields {
    const { split, type1, type2, type3, brand, bom, product, sorter, page, brandType } = modeling;
    return {
      ...given({
        leaf_split: split || '',
        '1category_id': idOf(type1),
        '2category_id': idOf(type2),
        '3category_id': idOf(type3),
        brand_id: brand?.id,
        distribute_id: brand?.channelID,
        sys_id: bom?.id,
        pro_id: product?.id,
      }),
      sorter,
      pageSize: 12,
      currentPage: page,
      run_mode: runMode,
      type: brandType,
    };
  }

  override processResult(reply: Reply): void {
    const payload = parseMap(this.payloadOf(reply));
    const { modeling } = this.config;
    if (payload && modeling.list === this.list) {
      const { total = 0, current = 0, totalpage = 0 } = parseMap(payload.pagination) ?? {};
      modeling.count = Number(total);
      modeling.page = Number(current);
      modeling.total = Number(totalpage);
      const models = Array.isArray(payload.list) ? (payload.list as object[]) : [];
      modeling.list.splice(0, modeling.list.length, ...models.map((raw) => new ModelingData(raw)));
    }
    this.commandEnd();
  }
}
