import { NoInstance } from '@edit/framework/core/NoInstance';
import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import type { SerialData } from './SerialData';

interface Child extends SerialData {
  parent: SerialData | null;
}

/**
 * Parents and children of areas, edges and parts. In the plan the index by "parentID" knows the children, so they are
 * looked up at each read and nothing can go stale. Records that aren't in the plan, yet or any more, are known to
 * their parent alone: it carries the list itself until they are all registered.
 *
 *     get children() { return ChildrenUtil.list<PartData>(this) ?? PartUtil.retrieveChildren(this); }
 *     set children(list) { ChildrenUtil.replace(this, list); }
 *     set parent(to) { ChildrenUtil.move(this, to); }
 */
export class ChildrenUtil extends NoInstance {
  /** The list that the parent carries itself; none when the plan's index has the answer. */
  static list<T extends SerialData>(parent: SerialData): readonly T[] | null {
    return (parent.ownChildren as readonly T[] | undefined) ?? null;
  }

  /** Gives the parent a list of its own, unless the plan's index knows all of it; none leaves the answer to the index. */
  static replace(parent: SerialData, children: readonly SerialData[] | null | undefined): void {
    parent.ownChildren = children?.length && !ChildrenUtil.known(parent, children) ? children : undefined;
  }

  /** Puts a record below another parent, or below none. */
  static move(child: Child, to: SerialData | null): void {
    const from = child.parent;
    child.setLink('parentID', to); // also from a parent that the plan doesn't have
    if (from === to) return;
    if (from?.ownChildren)
      ChildrenUtil.replace(
        from,
        from.ownChildren.filter((other) => other !== child),
      );
    if (!to) return;
    const present = ChildrenUtil.current(to);
    if (!present.includes(child)) ChildrenUtil.replace(to, [...present, child]);
  }

  /** After a record was registered: its parent and it stop carrying lists that the plan's index now knows. */
  static settle(record: SerialData): void {
    if (record.ownChildren) ChildrenUtil.replace(record, record.ownChildren);
    const parent = (record as Child).parent as SerialData | null | undefined;
    if (parent?.ownChildren) ChildrenUtil.replace(parent, parent.ownChildren);
  }

  /** Before a record is removed with its children: it keeps them, so that the whole can be registered again. */
  static detach(record: SerialData): void {
    const children = ChildrenUtil.current(record);
    if (children.length) record.ownChildren = children;
  }

  private static known(parent: SerialData, children: readonly SerialData[]): boolean {
    return (
      parent.home !== undefined &&
      children.every((child) => child.home === parent.home && child.idsOf('parentID')[0] === parent.id)
    );
  }

  private static current(parent: SerialData): readonly SerialData[] {
    const { children } = parent as { children?: readonly SerialData[] | KeyedCollection<SerialData> | null };
    return (children instanceof KeyedCollection ? children.toArray() : children) ?? [];
  }
}
