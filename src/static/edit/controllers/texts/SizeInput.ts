import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { WallType } from '@edit/codes/WallType';
import type { PartGlassHoleData } from '@edit/document/fills/PartGlassHoleData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { EdgeArcData } from '@edit/document/graph/EdgeArcData';
import type { PartMetalFrameData } from '@edit/document/hardware/PartMetalFrameData';
import { FillRail } from '@edit/document/rails/FillRail';
import type { RulerData } from '@edit/document/rulers/RulerData';
import type { WallData } from '@edit/document/walls/WallData';
import { GlassHolePositionCommand } from '@edit/edits/fills/GlassHolePositionCommand';
import { type FrameSize, planFrameSizes } from '@edit/edits/frames/planFrameSizes';
import { VertexAllChangeCommand } from '@edit/edits/frames/VertexAllChangeCommand';
import { MetalOffsetChangeAllCommand } from '@edit/edits/hardware/MetalOffsetChangeAllCommand';
import { MetalOffsetChangeCommand } from '@edit/edits/hardware/MetalOffsetChangeCommand';
import { RailHeightUtil } from '@edit/edits/rails/RailHeightUtil';
import { KXObject } from '@edit/framework/core/KXObject';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { inEditor } from '@edit/framework/registries/inEditor';
import { DWPresenter } from '@edit/framework/session/DWPresenter';
import type { RectangleLike } from '@edit/geometry/plane/Rectangle';
import { MathUtil } from '@edit/geometry/MathUtil';

/** The dimension lines as typing knows them. */
export interface SizeView {
  readonly data?: object | null;
  /** The number on it. */
  readonly text: string;
  inputting: boolean;
  /** In px of the window. */
  getBounds?(): RectangleLike;
}

export interface EdgeView extends SizeView, FrameSize {
  readonly editable: boolean;
}

export interface ArcView extends SizeView {
  readonly edgeArcData: EdgeArcData;
}

export interface WallRulerView extends SizeView {
  readonly host: WallData | null;
  readonly direction: 'v' | 'h';
}

export interface HoleView extends SizeView {
  readonly data: PartGlassHoleData;
  /** What the ruler measures of the hole. */
  readonly direction: string;
}

export interface OutlineView extends SizeView {
  readonly type: 'L' | 'T' | 'R' | 'B';
}

const BEYOND = '尺寸超出了限制范围！';
const LONGEST = 15000;
const TALLEST_POST = 10000;
const SMALLEST_WALL = { [WallType.FREE]: 150, [WallType.RIGUP]: 120 } as const;
/** "窗台高" and "窗台宽" stand in front of the sizes of a sill. */
const CAPTION = 3;

/** Takes a size; true when typing may go on with the next ruler. */
type Apply = (size: number) => boolean;

/** Typing new sizes into the dimension lines, one after the other if the user likes. */
export class SizeInput extends inEditor(KXObject) {
  private open: SizeView | null = null;

  /** A frame, mullion, leaf or corner post. @returns whether it can be typed into */
  edge(view: EdgeView): boolean {
    const { host } = (view.data ?? {}) as Partial<RulerData>;
    if (!view.editable) return false;
    if (isPart(host, PartCode.FRAME)) return this.ask(view, (size) => this.changeFrames(view, host, size));
    return this.ask(view, (size) => {
      if (!isPart(host, PartCode.CORNER) || !isSize(size)) return false;
      this.logics.corner.changeCornerHeight(host, limit(size, 1, TALLEST_POST));
      return true;
    });
  }

  arc(view: ArcView): boolean {
    const { edgeArcData: edge } = view;
    // The drawing shows whole millimetres.
    const height = String(MathUtil.float(edge.arcHeight, 2));
    return edge.arcHeightChangable && this.ask(view, (typed) => this.changeArc(edge, typed), height);
  }

  /** The place or a size of a hole in glass. */
  hole(view: HoleView): void {
    const { data, direction } = view;
    this.ask(view, (size) => {
      if (isSize(size)) DWPresenter.instance.execute(new GlassHolePositionCommand(data, direction, size));
      return false;
    });
  }

  /** Hardware on an upright bar; elsewhere the bar decides its height. */
  metal(view: SizeView): boolean {
    const ruler = view.data as RulerData;
    const { host } = ruler;
    if (!this.config.product.data?.metalSillHeightEditable) return false;
    if (!isPart(host, PartCode.METAL_FAN, PartCode.METAL_FRAME) || !host.offsetDisplay) return false;
    return this.ask(view, (height) => this.changeMetal(ruler, host, height));
  }

  /** A pane in a sash that rails divide. The height of the sash itself follows from the frame. */
  rail(view: SizeView): void {
    const { host: rail } = view.data as RulerData;
    if (!(rail instanceof FillRail)) return;
    this.ask(view, (height) => {
      if (!isSize(height)) return false;
      this.logics.rail.changeFillHeight(rail, height);
      tellLimited(height, RailHeightUtil.get(rail)); // the pane beside it can't give more than it has
      return false;
    });
  }

  wall(view: WallRulerView): void {
    const wall = view.host;
    if (!wall) return;
    const caption = wall.type === WallType.FRAME ? CAPTION : 0;
    this.ask(view, (size) => this.changeWall(wall, view.direction, size), view.text.slice(caption));
  }

  /** The gap to a side of the opening that was measured on site: the whole design moves. */
  outline(view: OutlineView): void {
    this.ask(view, (gap) => {
      const by = gap - Number(view.text);
      const [dx, dy] = { L: [by, 0], T: [0, by], R: [-by, 0], B: [0, -by] }[view.type] as [number, number];
      if (isSize(gap)) this.logics.frameDrager.moveFrameHandler(dx, dy);
      return false;
    });
  }

  // --- asking ---

  private ask(view: SizeView, apply: Apply, text = view.text): boolean {
    const { plan, views } = this;
    const record = view.data as RulerData | null | undefined;
    if (!plan?.editable || this.open || !views.input || record?.editable === false) return false;
    const place = views.rulers?.indexOf(view) ?? -1;
    this.open = view;
    view.inputting = true;
    this.logics.shortcut.displayMenu(false);
    const answer = (size: number | null): void => {
      this.open = null;
      view.inputting = false;
      // Another plan may have come in the meantime.
      if (size === null || this.plan !== plan) return;
      const isNew = size !== Number(text);
      const change = (): boolean => apply(size);
      const isDone = !isNew || (views.scaler?.keepInSight(change) ?? change());
      if (isDone && this.config.successiveRuler) this.next(place);
    };
    const box = view.getBounds?.();
    views.input.setNumber(text, answer, box && { x: (box.left + box.right) / 2, y: (box.top + box.bottom) / 2 });
    return true;
  }

  /** Goes on with the next ruler. One that has no length can't be seen, and others than these end the row. */
  private next(place: number): void {
    const { ruler } = this.logics;
    const rest = place < 0 ? [] : this.views.rulers!.slice(place + 1);
    const view = rest.find((each) => !('axis' in each) || Number((each as unknown as SizeView).text) !== 0);
    if (!view) return;
    if ('axis' in view || 'edgeArcData' in view) ruler.inputSize(view);
    else ruler.inputMetal(view);
  }

  // --- what a size changes ---

  private changeFrames(view: EdgeView, frame: PartFrameData, size: number): boolean {
    if (!isSize(size)) return false;
    const { changes, refusals } = planFrameSizes(frame, view, Number(view.text), limit(size, 1, LONGEST));
    if (changes.length) DWPresenter.instance.execute(new VertexAllChangeCommand(changes));
    else if (refusals[0]) CVPrompt.show(refusals[0]);
    return changes.length > 0;
  }

  /** An arch is at most a semicircle. A negative height turns it to the inside. */
  private changeArc(edge: EdgeArcData, height: number): boolean {
    if (!height) return isSize(height);
    const most = edge.distance / 2;
    this.logics.property.changeArcHeight(edge, limit(height, -most, most) || Math.sign(edge.arcHeight) || -1);
    return true;
  }

  private changeMetal(ruler: RulerData, metal: PartMetalFrameData, height: number): boolean {
    const { frame } = metal;
    if (!frame || !isSize(height)) return false;
    const offset = ruler === metal.rulerOffset ? height : height - frame.sillHeight;
    if (offset > frame.height) {
      CVPrompt.show(BEYOND);
      return false;
    }
    // Hardware that stands elsewhere has a ruler of its own.
    const change = (all: boolean): void => {
      DWPresenter.instance.execute(
        all ? new MetalOffsetChangeAllCommand(offset, metal) : new MetalOffsetChangeCommand(metal, offset, true),
      );
      tellLimited(offset, metal.offset); // its bar may end before
    };
    if (this.logics.metal.useAll) change(true);
    else
      CVAlert.show(
        '提示',
        '是否应用到所有位置？',
        null,
        { label: '是', callback: this.forPlan(() => change(true)) },
        { label: '否', callback: this.forPlan(() => change(false)) },
      );
    return true;
  }

  private changeWall(wall: WallData, direction: 'v' | 'h', size: number): boolean {
    const { wall: walls } = this.logics;
    if (wall.type === WallType.FRAME) {
      const property = direction === 'v' ? 'sillHeight' : 'sillWidth';
      if (isSize(size, 0)) this.logics.property.changeFrameSillHeight(this.plan!, property, limit(size, 0, LONGEST));
    } else if (isSize(size)) {
      const least = SMALLEST_WALL[wall.type as keyof typeof SMALLEST_WALL];
      walls.changeSize(wall, direction, limit(size, least, LONGEST));
    }
    return false;
  }
}

/** Tells the user when the input is no size. */
function isSize(typed: number, least = Number.MIN_VALUE): boolean {
  if (typed >= least) return true;
  CVPrompt.show(BEYOND);
  return false;
}

/** Tells the user when they get another size than the one typed. */
function tellLimited(typed: number, size: number): void {
  if (!MathUtil.equal(typed, size, 2)) CVPrompt.show(BEYOND);
}

function limit(typed: number, least: number, most: number): number {
  const size = MathUtil.clamp(typed, least, most);
  tellLimited(typed, size);
  return size;
}
