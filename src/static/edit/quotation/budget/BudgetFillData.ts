/*
 * Holds what the cut list says about one layer of a pane, and works out the rest on request. The
 * catalogue entry is found from profileID together with type, and number, label, thickness and
 * image are read through it. Areas come from the stored sizes. toJSONObject then writes these
 * derived values beside the stored ones.
 */
import type { ProfileFillData } from '@edit/catalog/materials/ProfileFillData';
import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import { ProfileType } from '@edit/codes/ProfileType';
import { pick } from '@edit/framework/records/pick';
import { num, record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { MathUtil } from '@edit/geometry/MathUtil';
import { BudgetItemData } from './BudgetItemData';
import { FillProcessData } from './FillProcessData';

/** In m². */
const acreage = (width: number, height: number): number => MathUtil.float((width * height) / 1e6, 4);

/** A line of one pane: a layer of a glass, a screen or a glass technics. Lengths in mm. */
export class BudgetFillData extends record(BudgetItemData, {
  /** A ProfileType: glass, screen or technics. */
  type: num('type'),
  schemeLabel: text('schemeLabel'),
  schemeNumber: text('schemeNumber'),
  numLayers: num('numLayers', 1),
  layerIndex: num('layerIndex', 1),
  /** As calculated, and as it is cut. */
  originWidth: num('originWidth'),
  originHeight: num('originHeight'),
  finalWidth: num('finalWidth'),
  finalHeight: num('finalHeight'),
  count: num('count', 1),
  /** 1 with holes or a drawing of its outline. */
  isIrregular: num('isIrregular', 0),
  profileID: text('profileID'),
}) {
  /**
   * Object form of data.process, built when process is first read and kept from then on.
   */
  declare private drawing: FillProcessData | null;

  protected override __initProp(): void {
    super.__initProp();
    this.drawing = null;
  }

  get profile(): ProfileFillData | null {
    return this.getLink('profileID', (id) => this.find(id)) as ProfileFillData | null;
  }

  set profile(value: ProfileFillData | null) {
    this.setLink('profileID', value);
  }

  /**
   * The type picks the catalogue in which the ID is looked up, so it has to be set for profile to
   * resolve. With another type the result is null, and the getters below fall back to '' or 0.
   */
  private find(id: string): ProfileFillData | null {
    switch (this.type) {
      case ProfileType.FILL_GLASS:
        return ProfileUtil.retrieveGlass(id);
      case ProfileType.FILL_YARN:
        return ProfileUtil.retrieveYarn(id);
      case ProfileType.FILL_TECHNICS:
        return ProfileUtil.retrieveTechnics(id);
      default:
        return null;
    }
  }

  /** The drawing for the glass workshop; none for a plain rectangle. */
  get process(): FillProcessData | null {
    const stored = this.data.process as JsonMap | null | undefined;
    return (this.drawing ??= stored ? new FillProcessData(stored) : null);
  }

  set process(record: FillProcessData | null) {
    // Both forms change together: the JSON goes into the data and the object itself is kept, so
    // lines given the same drawing share one object.
    this.setProperty('process', record?.toJSONObject());
    this.drawing = record;
  }

  /** The loaded picture. */
  get image(): unknown {
    return this.profile?.image ?? null;
  }

  get number(): string {
    return this.profile?.number ?? '';
  }

  get label(): string {
    return this.profile?.label ?? '';
  }

  get thickness(): number {
    return this.profile?.thickness ?? 0;
  }

  get originAcreage(): number {
    // 1200 by 1500 mm gives 1,800,000 / 1e6 = 1.8.
    return acreage(this.originWidth, this.originHeight);
  }

  get finalAcreage(): number {
    return acreage(this.finalWidth, this.finalHeight);
  }

  override toJSONObject(): JsonMap {
    // Later spreads win, so the current values of the catalogue entry replace stored ones of the
    // same name. Without a profile no image is added here.
    return {
      ...super.toJSONObject(),
      ...(this.profile && { image: this.profile.source }),
      ...pick(this, 'number', 'label', 'thickness', 'originAcreage', 'finalAcreage', 'isIrregular'),
    };
  }
}
