import { ClassUtil } from '@edit/framework/core/ClassUtil';
import { BaseData } from '@edit/framework/records/BaseData';
import { flag, num, record, text } from '@edit/framework/records/record';
import type { PointLike } from '@edit/geometry/plane/Point';
import { RulerUtil } from './RulerUtil';

export interface RulerView {
  selected: boolean;
}

/** Views that show the selection. */
const SELECTABLE = ['RulerEdge', 'RulerMetal'];

/** A dimension line of the drawing: what it measures, where it stands and whether it is shown. */
export class RulerData extends record(BaseData, {
  /** Among the two rulers of a piece of hardware: 0 for its place on the bar, 1 for its height above the ground. */
  type: num('type', 0),
  /**
   * 1 overall rulers of the plan, 2 of a frame, 3 edges of a frame, 4 mullion positions, 5 hardware on its bar,
   * 6 hardware above the ground, 7 a sash's distance from the bottom of its leaf, 8 leaves; 0 for none of these.
   */
  rulerType: num('rulerType', 0),
  /** From what it measures, in mm. */
  offset: num('offset', 0),
  visible: flag('visible', true),
  /** The edge or part that it measures. */
  partID: text('partID'),
}) {
  /** The measured ends, once the ruler is drawn. */
  declare p1: PointLike | null;
  declare p2: PointLike | null;
  declare views: RulerView[];
  /** Whether a size may be typed into it. */
  declare editable: boolean;
  /** The plan or part that owns it. */
  declare host: object | null;
  /** Made by the drawing, which makes it anew wherever it is missing. */
  declare drawn: boolean;
  declare private chosen: boolean;

  constructor(raw?: object | string | null, rootName = 'ruler') {
    super(raw, rootName);
  }

  protected override __initProp(): void {
    super.__initProp();
    this.p1 ??= null;
    this.p2 ??= null;
    this.views ??= [];
    this.editable ??= true;
    this.host ??= null;
    this.drawn ??= false;
    this.chosen ??= false;
  }

  override written(): void {
    (this.host as Partial<BaseData> | null)?.written?.('ruler');
  }

  /** A ruler for which the user has done nothing is no part of the plan: it would outlive the undo of what it measures. */
  get isStored(): boolean {
    return !this.drawn || this.offset !== 0 || !this.visible;
  }

  /** The axis, "x" or "y", along which the line is moved away from what it measures. */
  get direction(): string {
    return this.hasProperty('direction')
      ? (this.getProperty('direction') as string)
      : RulerUtil.getRulerDirection(this);
  }

  set direction(value: string) {
    this.setProperty('direction', value);
  }

  get selected(): boolean {
    return this.chosen;
  }

  set selected(value: boolean) {
    if (this.chosen === value) return;
    this.chosen = value;
    this.updateSelectedState();
  }

  updateSelectedState(): void {
    for (const view of this.views) if (SELECTABLE.includes(ClassUtil.getClassName(view))) view.selected = this.chosen;
  }
}
