import type { Point } from '@edit/geometry/plane/Point';
import { ChildrenUtil } from '../graph/ChildrenUtil';
import type { PartFanData } from '../leaves/PartFanData';
import { StickFanUtil } from '../sashBars/StickFanUtil';
import type { PartData } from './PartData';
import { PartUtil } from './PartUtil';

type Ctor<T> = new (...args: any[]) => T; // a mixin's base takes any arguments

export interface Child {
  parentID: string;
  /** Assigning it also moves the part among the parents' children. */
  parent: PartData | null;
  /** Whether this is a piece of a part that was divided: pieces are parts of the same class below it. */
  readonly isself: boolean;
}

export interface Parent {
  /**
   * By priority, then in the plan's order; none when there are none. The plan knows the children of its parts: only a
   * part outside it needs to be given a list.
   */
  children: readonly PartData[] | null;
}

export interface InSash {
  /** Whether the sash is shown apart, inside one of its mullions: shapes are then relative to its own area. */
  offsetInStickFan: boolean;
}

/** Gives a class of parts a parent. */
export function childPart<B extends Ctor<PartData>>(Base: B): B & Ctor<Child> {
  return class extends Base implements Child {
    static readonly interfaces: readonly string[] = ['IPartChild'];

    get parentID(): string {
      return this.getProperty('parentID') as string;
    }

    set parentID(value: string) {
      this.setProperty('parentID', value);
    }

    get parent(): PartData | null {
      return this.getLink('parentID', (id) => PartUtil.retrieveParent(id)) as PartData | null;
    }

    set parent(value: PartData | null) {
      ChildrenUtil.move(this, value);
    }

    get isself(): boolean {
      return this.parent?.constructor === this.constructor;
    }
  };
}

/** Gives a class of parts children. */
export function parentPart<B extends Ctor<PartData>>(Base: B): B & Ctor<Parent> {
  return class extends Base implements Parent {
    static readonly interfaces: readonly string[] = ['IPartParent'];

    get children(): readonly PartData[] | null {
      return ChildrenUtil.list<PartData>(this) ?? PartUtil.retrieveChildren(this);
    }

    set children(value: readonly PartData[] | null) {
      ChildrenUtil.replace(this, value);
    }
  };
}

/** Parts that are selected, shown and hidden with everything below them. */
export function vesselPart<B extends Ctor<PartData>>(Base: B): B & Ctor<Parent> {
  return class extends parentPart<Ctor<PartData>>(Base) {
    override get selected(): boolean {
      return super.selected;
    }

    override set selected(value: boolean) {
      super.selected = value;
      for (const child of this.children ?? []) child.selected = value;
    }

    override get visible(): boolean {
      return super.visible;
    }

    override set visible(value: boolean) {
      super.visible = value;
      for (const child of this.children ?? []) child.visible = value;
    }
  } as unknown as B & Ctor<Parent>;
}

/** An outline in design coordinates, or in the sash's own ones while that is shown apart. Changes the points given. */
export function inSash(points: Point[] | null, fan: PartFanData | null): Point[] | null {
  return points && fan?.offsetInStickFan ? StickFanUtil.pointsG2L(points, fan) : points;
}

/** Parts of a sash, drawn in its own coordinates while it is shown apart. */
export function sashPart<B extends Ctor<PartData & { readonly fan: PartFanData | null }>>(Base: B): B & Ctor<InSash> {
  return class extends Base implements InSash {
    static readonly interfaces: readonly string[] = ['IStickFan'];

    get offsetInStickFan(): boolean {
      return this.fan?.offsetInStickFan ?? false;
    }

    /** Follows the sash. */
    set offsetInStickFan(_value: boolean) {}

    override get shapePoints(): Point[] | null {
      return inSash(super.shapePoints, this.fan);
    }
  };
}

/** Leaves and sashes, which can be shown apart with everything in them. */
export function apartVessel<B extends Ctor<PartData & Parent>>(Base: B): B & Ctor<InSash> {
  return class extends Base implements InSash {
    declare private apart: boolean | undefined;

    get offsetInStickFan(): boolean {
      return this.apart ?? false;
    }

    set offsetInStickFan(value: boolean) {
      if (value === this.offsetInStickFan) return;
      this.apart = value;
      for (const child of this.children ?? [])
        if ('offsetInStickFan' in child) (child as PartData & InSash).offsetInStickFan = value;
    }
  };
}
