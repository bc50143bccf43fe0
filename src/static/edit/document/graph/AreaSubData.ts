/*
 * Links a split piece to its parent by id and climbs those links to the area it was cut from.
 */
import { AreaCode } from '@edit/codes/AreaCode';
import { AreaData } from './AreaData';
import { AreaUtil } from './AreaUtil';
import { ChildrenUtil } from './ChildrenUtil';

/** A piece of an area that was split. */
export class AreaSubData extends AreaData {
  get parent(): AreaData | null {
    return this.getLink('parentID', (id) => AreaUtil.retrieveData(id)) as AreaData | null;
  }

  set parent(value: AreaData | null) {
    ChildrenUtil.move(this, value);
  }

  override get superArea(): AreaData {
    const { parent } = this;
    // A SUB piece without a parent, like any other code, ends the climb and returns itself.
    return this.code === AreaCode.SUB && parent ? parent.superArea : this;
  }
}
