import { TextPlaceUtil } from '@edit/calculation/follow/TextPlaceUtil';
import { PlanWatch } from '@edit/controllers/canvas/PlanWatch';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { PartTextData } from '@edit/document/texts/PartTextData';
import { PartTextGlassData } from '@edit/document/texts/PartTextGlassData';
import type { PartTextLeafData } from '@edit/document/texts/PartTextLeafData';
import { TextData } from '@edit/document/texts/TextData';
import { TextAddCommand } from '@edit/edits/texts/TextAddCommand';
import { TextChangeCommand, type TextMode } from '@edit/edits/texts/TextChangeCommand';
import { TextDelCommand } from '@edit/edits/texts/TextDelCommand';
import { TextDragCommand } from '@edit/edits/texts/TextDragCommand';
import { TextLeafDelCommand } from '@edit/edits/texts/TextLeafDelCommand';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh, RefreshStage } from '@edit/framework/commands/Refresh';
import type { Note } from '@edit/framework/registries/panels/TextSketchPanel';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { PointLike } from '@edit/geometry/plane/Point';
import type { RectangleLike } from '@edit/geometry/plane/Rectangle';
import { Drag, type Press } from '@edit/views/pointer/Drag';
import { H5MouseEvent } from '@edit/views/pointer/H5MouseEvent';
import { readRemark } from '@edit/views/texts/readRemark';
import { showTexts } from './showTexts';

/** An option that the user can't change. */
const FIXED = '2';

/** What the canvas draws of a text that can be edited, or dragged. */
interface EditedView {
  readonly data: PartTextData | PartTextLeafData;
  getBounds(): PointLike;
}

interface DraggedView extends PointLike {
  readonly data: object | null;
  readonly h5bounds: RectangleLike | null;
  /** How far it stands from its place, since it makes way for others. */
  readonly moved?: PointLike;
}

/**
 * Texts on the sketch, which follows the plan's lists of them: what the user types, and what stands beside the parts, see
 * `PartTextUtil`.
 */
export class TextLogic extends DWLogic {
  private readonly watch = new PlanWatch();
  private readonly drawing = new Refresh<'changes'>(RefreshStage.PARTS, ({ size }) => {
    const { plan, views } = this;
    if (!views.sketch || !plan) return;
    showTexts(plan, views.sketch.text, this.watch.look(plan, !size));
    views.sketch.updateTexts();
  });

  private edited: {
    readonly mode: TextMode;
    readonly record: PartTextData | PartTextLeafData;
    /** As the sketch shows it. */
    readonly text: string;
    readonly plan: ProjectData;
  } | null = null;

  update(): void {
    this.drawing.ask();
  }

  /** After edits of parts. Texts in frames that are as they were are left alone. */
  updateChanged(): void {
    // Whatever a command writes is known; others may have changed what no record tells.
    if (Refresh.inCommand) this.drawing.ask('changes');
    else this.drawing.ask();
  }

  /** Puts all texts of leaves and fills back to their places, after sizes have changed. */
  updatePos(): void {
    const { plan } = this;
    if (!plan) return;
    TextPlaceUtil.placeAll(plan);
    this.update();
  }

  // --- what the user does with them ---

  delLeaf(text: PartTextLeafData): void {
    if (this.plan?.editable) this.execute(new TextLeafDelCommand(text));
  }

  delText(text: PartTextData): void {
    if (this.plan?.editable) this.execute(new TextDelCommand(text));
  }

  changeTextFontSize(text: PartTextData, size: number): void {
    this.execute(new TextChangeCommand('fontSize', text, size));
  }

  /**
   * Begins or ends the writing of notes.
   * @param button tells where the toolbar's text button is on the page, in pixels
   */
  designText(on: boolean, button: (() => RectangleLike) | null = null): void {
    const { textSketch, toolBar } = this.views;
    textSketch?.setVisible(on);
    if (on && button) textSketch?.initData(button);
    if (on) return;
    toolBar?.exitInput();
    this.holdTexts([]);
  }

  /** What is written so far, while the user goes on. */
  holdTexts(notes: readonly Note[]): void {
    this.logics.project.work.holdNotes(notes.map(textOf));
  }

  /** Puts notes onto the sketch where they were written. */
  addTexts(notes: readonly Note[]): void {
    if (notes.length) this.execute(new TextAddCommand(notes.map(textOf)));
  }

  inputText(view: object): void {
    this.edit('text', view as EditedView);
  }

  inputLeaf(view: object): void {
    this.edit('leaf', view as EditedView);
  }

  inputFeet(view: object): void {
    const { editType } = this.logics.hangingFeet.getOption(this.plan?.mainFrame ?? null) ?? {};
    if (editType !== undefined && editType !== FIXED) this.edit('feet', view as EditedView);
  }

  private edit(mode: TextMode, view: EditedView): void {
    const { textSketch } = this.views;
    if (!this.plan?.editable || !textSketch) return;
    const { label } = view.data;
    const text = mode === 'leaf' ? readRemark(label) : label;
    this.edited = { mode, record: view.data, text, plan: this.plan };
    const { x, y } = view.getBounds();
    textSketch.setVisible(true);
    textSketch.edit(text, { x, y });
  }

  /** Takes over what was typed into an existing text. */
  changeContent(text: string): void {
    const { edited } = this;
    this.edited = null;
    this.designText(false);
    const content = text.trim();
    if (!edited || edited.plan !== this.plan || !content || content === edited.text) return;
    this.execute(new TextChangeCommand(edited.mode, edited.record, content));
  }

  /** Lets a text follow the pointer, as far as it may go. */
  mouseDown(event: Press & { readonly target: object }): void {
    const view = event.target as DraggedView;
    const { data, moved } = view;
    const [x, y] = [view.x + (moved?.x ?? 0), view.y + (moved?.y ?? 0)];
    if (!this.plan?.editable || !(data instanceof TextData)) return;
    const bounds = data instanceof PartTextGlassData ? TextPlaceUtil.glassBounds(data) : view.h5bounds;
    Drag.start(event, {
      views: [view],
      way: (by) => {
        if (!bounds) return by;
        const { left, top, right, bottom } = bounds;
        return { x: MathUtil.clamp(x + by.x, left, right) - x, y: MathUtil.clamp(y + by.y, top, bottom) - y };
      },
      drop: (way) => this.execute(new TextDragCommand(data as TextData & PointLike, x + way.x, y + way.y)),
    });
  }
}

function textOf({ text: label, x, y }: Note): PartTextData {
  const place = H5MouseEvent.globalToLocal(x, y);
  const inside = (at: number, size: number): number => MathUtil.clamp(at, 0, size);
  const { SKETCH_H, SKETCH_W } = DesignConsts;
  return new PartTextData({ type: 'text', label, x: inside(place.x, SKETCH_W), y: inside(place.y, SKETCH_H) });
}
