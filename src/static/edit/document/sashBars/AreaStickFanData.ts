import { link, record } from '@edit/framework/records/record';
import type { Point } from '@edit/geometry/plane/Point';
import { AreaSubData } from '../graph/AreaSubData';
import type { PartFanData } from '../leaves/PartFanData';
import { PartUtil } from '../parts/PartUtil';
import { StickFanUtil } from './StickFanUtil';

/** What mullions inside a sash divide: a copy of the sash's area, and the pieces of it. */
export class AreaStickFanData extends record(AreaSubData, {
  named: link('fanID', (id) => PartUtil.retrieveData(id)),
}) {
  static override readonly interfaces: readonly string[] = ['IStickFan'];

  declare private moved: boolean;

  protected override __initProp(): void {
    super.__initProp();
    this.moved = false;
  }

  get fanID(): string {
    return this.fan?.id ?? (this.getProperty('fanID') as string);
  }

  set fanID(value: string) {
    this.setProperty('fanID', value);
  }

  /** Plans don't store the sash here: a reopened one is found by its own link to the whole area. */
  get fan(): PartFanData | null {
    if (this.named) return this.named as PartFanData;
    const { parent } = this;
    if (parent instanceof AreaStickFanData) return parent.fan;
    return (this.home?.plan.parts.find('areaStickFanID', this.id)[0] as PartFanData | undefined) ?? null;
  }

  set fan(value: PartFanData | null) {
    this.setLink('fanID', value);
  }

  /** Whether it is drawn in the sash's own coordinates. */
  get offsetInStickFan(): boolean {
    return this.moved;
  }

  set offsetInStickFan(value: boolean) {
    if (this.moved === value) return;
    this.moved = value;
    for (const child of this.children ?? []) (child as AreaStickFanData).offsetInStickFan = value;
  }

  override get shapePoints(): Point[] {
    const points = super.shapePoints;
    return this.moved && this.fan ? StickFanUtil.pointsG2L(points, this.fan) : points;
  }
}
