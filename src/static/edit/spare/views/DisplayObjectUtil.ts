import { NoInstance } from '@edit/framework/core/NoInstance';

interface Placed {
  readonly parent: Placed | null;
}

/** How display objects lie in each other. */
export class DisplayObjectUtil extends NoInstance {
  /** The object, its parent, and so on up to the top. */
  static getDisplayObjectList<T extends Placed>(object: T): Placed[] {
    const list: Placed[] = [];
    for (let each: Placed | null = object; each; each = each.parent) list.push(each);
    return list;
  }

  static inherit(object: Placed, ancestor: Placed): boolean {
    return object !== ancestor && DisplayObjectUtil.getDisplayObjectList(object).includes(ancestor);
  }
}
