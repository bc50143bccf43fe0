import type { Container, ObservablePoint } from 'pixi.js';

type Ctor<T> = new (...args: any[]) => T; // a mixin's base takes any arguments

/** Also what was found out about those that hold the object. */
function forgetInsight(object: Container & { insight?: object | null }): void {
  for (let each: typeof object | null = object; each; each = each.parent) if (each.insight) each.insight = null;
}

/** Counts whatever is scaled: while nothing is, no text has to ask how large it is shown. */
export const scaling = { changes: 0 };

/** Gives a display object of the renderer the members that the design's views know. */
export function displayObject<B extends Ctor<Container>>(Base: B) {
  return class extends Base {
    /** Takes up children that are moved or drawn anew, while `Sight` watches the object. */
    changed: Set<Container> | null = null;

    /** Findings about all that it shows, kept until anything of that changes. */
    insight: object | null = null;

    /** Called by the renderer's classes whenever it is moved, scaled, shown or hidden. */
    override _onUpdate(point?: ObservablePoint): void {
      super._onUpdate(point);
      if (point && point === this._scale) scaling.changes++;
      this.tellParent();
    }

    protected tellParent(): void {
      (this.parent as { changed?: Set<Container> | null } | null)?.changed?.add(this);
      forgetInsight(this);
    }

    get numChildren(): number {
      return this.children.length;
    }

    get scaleX(): number {
      return this.scale.x;
    }

    set scaleX(value: number) {
      this.scale.x = value;
    }

    get scaleY(): number {
      return this.scale.y;
    }

    set scaleY(value: number) {
      this.scale.y = value;
    }

    /** Whether it is told of presses. Otherwise what it shows counts for the next one above it that is. */
    get mouseEnabled(): boolean {
      return this.isInteractive();
    }

    set mouseEnabled(value: boolean) {
      this.eventMode = value ? 'static' : 'auto';
    }

    get mouseChildren(): boolean {
      return this.interactiveChildren !== false;
    }

    set mouseChildren(value: boolean) {
      this.interactiveChildren = value;
    }

    /** Shows a hand over it. */
    get buttonMode(): boolean {
      return this.cursor === 'pointer';
    }

    set buttonMode(value: boolean) {
      this.cursor = value ? 'pointer' : 'default';
    }
  };
}
