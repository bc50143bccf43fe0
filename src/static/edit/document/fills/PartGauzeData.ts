import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import type { TemplateGauzeData } from '@edit/catalog/templates/TemplateGauzeData';
import { flag, num, record } from '@edit/framework/records/record';
import { followed } from '../parts/followed';
import { OrderOptionUtil } from '../parts/OrderOptionUtil';
import { templated } from '../parts/templated';
import { PartFillData } from './PartFillData';

/** A security mesh. Sizes in mm; the catalog's template gives those that the plan doesn't store. */
export class PartGauzeData extends templated(
  record(
    followed(
      PartFillData,
      'profile',
      (id) => ProfileUtil.retrieveGauze(id),
      (gauze) => gauze.children,
    ),
    {
      /** The mesh is drawn anew after each calculation. */
      is_theftproofFanAutoBom: flag('is_theftproofFanAutoBom'),
      /** 2: the sash's hardware stands as high as `gauzeMetalHeight`. */
      theftproofCrosserHandleHeight: num('theftproofCrosserHandleHeight', 1),
      breakNum: num('breakNum', 0),
      breakUp: num('breakUp', 0),
      breakDown: num('breakDown', 0),
      breakState: num('breakState', 0),
      holeState: num('holeState', 0),
      isVerBreak: flag('isVerBreak'),
      verBreakCenter: flag('verBreakCenter'),
      holeBreakCenter: flag('holeBreakCenter'),
      holeBreakHide: flag('holeBreakHide'),
    },
  ),
  {
    /** From the top of the sash to the handle. */
    handleMarginTop: num('handleMarginTop', 0),
    /** Crossbars and the gaps between them. */
    theftproofCrosserHeight: num('theftproofCrosserHeight', 250),
    theftproofCrosserWidth: num('theftproofCrosserWidth', 190),
    theftproofCrosserMaxGap: num('theftproofCrosserMaxGap', 140),
    theftproofCrosserMinGap: num('theftproofCrosserMinGap', 20),
  },
  true,
) {
  declare gauzeMetalHeight: number;

  protected override __initProp(): void {
    super.__initProp();
    this.gauzeMetalHeight ??= 0;
  }

  /** Of neighbouring meshes, in mm: an option of the current series. */
  get overlap(): number {
    return Number(OrderOptionUtil.retrieveOptionByVariable('fdscla')?.propertyC) || 0;
  }

  get temGauze(): TemplateGauzeData | null {
    return this.template as TemplateGauzeData | null;
  }
}
