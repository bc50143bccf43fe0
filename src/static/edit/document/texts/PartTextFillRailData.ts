/*
 * Ties a text to one fill rail of a sash in two steps: `fanID` leads to the sash, and `fillRailID`
 * is then searched for among that sash's own rails.
 */
import { PartCode } from '@edit/codes/PartCode';
import { flag, link, num, record, text } from '@edit/framework/records/record';
import { PartUtil } from '../parts/PartUtil';
import type { FillRail } from '../rails/FillRail';
import { TextData } from './TextData';

/** Describes one piece of a sash's divided fill. */
export class PartTextFillRailData extends record(TextData, {
  type: text('type'),
  x: num('x', 0),
  y: num('y', 0),
  visible: flag('visible', true),
  fanID: text('fanID'),
  fan: link('fanID', (id) => PartUtil.retrieveData(id, PartCode.FAN)),
  fillRailID: text('fillRailID'),
}) {
  constructor(raw?: object | string | null, rootName = 'fillRailText') {
    super(raw, rootName);
  }

  override get code(): string {
    return 'fillRailText';
  }

  get fillRail(): FillRail | null {
    // The search depends on `fan`: without a sash, or with one that has no fill rails, it yields
    // undefined whatever the id.
    const find = (id: string): FillRail | undefined => this.fan?.fillRails?.find((rail) => rail.id === id);
    return this.getLink('fillRailID', find) as FillRail | null;
  }

  set fillRail(value: FillRail | null) {
    this.setLink('fillRailID', value);
  }
}
