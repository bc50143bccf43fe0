import { SchemeType } from '@edit/codes/SchemeType';
import type { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import { num, record, text } from '@edit/framework/records/record';
import { loadable } from '../materials/loadable';
import { ResourceData } from '../materials/ResourceData';
import { OrderOptionValueUtil } from '../templates/OrderOptionValueUtil';
import type { TemplateOrderOptionData } from '../templates/TemplateOrderOptionData';

/** Design of a corner post, as the catalog has it; a series offers it through a SchemeBomCornerData. */
export class SchemeCornerData extends loadable(
  record(ResourceData, {
    index: num('index'),
    label: text('turn_name'),
    image: text('turn_img'),
    number: text('turn_code'),
    plateID: text('tframe_code'),
    /** In degrees. */
    angle: num('turn_angle', 0),
    /** 1 the post keeps its angle, 2 the user may change it. */
    angleLock: num('turn_type'),
    /** Widths of the two faces, in mm. */
    length: num('turns_w', 0),
    width: num('turn_w', 0),
    shape: text('shape'),
    price: num('price', 0),
    remark: text('turn_remark'),
  }),
  { orderOptions: 'orderOptionsSetted' },
) {
  static override readonly interfaces: readonly string[] = ['IPlate'];

  declare orderOptions: readonly TemplateOrderOptionData[] | null;
  declare orderOptionsSetted: boolean;
  declare private optionMap?: KeyedCollection<TemplateOrderOptionData>;
  declare private mappedOptions?: readonly TemplateOrderOptionData[] | null;

  override get code(): string {
    return SchemeType.CORNER;
  }

  get multiColor(): boolean {
    return this.getProperty('multi_color', 'number', 2) !== 1;
  }

  /** The options by the variable that formulas read them by. */
  get orderOptionMap(): KeyedCollection<TemplateOrderOptionData> {
    if (!this.optionMap || this.mappedOptions !== this.orderOptions) {
      this.mappedOptions = this.orderOptions;
      this.optionMap = OrderOptionValueUtil.retrieveVariableMap(this.orderOptions);
    }
    return this.optionMap;
  }
}
