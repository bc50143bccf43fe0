import { FeetUtil } from '@edit/calculation/follow/FeetUtil';
import { FrameUtil } from '@edit/document/frames/FrameUtil';
import { HangingFeetData } from '@edit/document/frames/HangingFeetData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { OrderOptionData } from '@edit/document/parts/OrderOptionData';
import { OrderOptionUtil } from '@edit/document/parts/OrderOptionUtil';
import { PartTextData } from '@edit/document/texts/PartTextData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh, RefreshStage } from '@edit/framework/commands/Refresh';
import { assign } from '@edit/framework/records/assign';
import { createView } from '@edit/framework/registries/createView';

/** Below the frame, in mm. */
const DISTANCE = 100;
/** What the drawing of the feet takes up below the frame, in mm. */
const ROOM = 180;

/** The hanging feet under the main frame. Its order option "djgd" asks for their height. */
export class HangingFeetLogic extends DWLogic {
  private readonly label = new Refresh(RefreshStage.PARTS, () => this.draw());

  private get frame(): PartFrameData | null {
    return this.plan?.mainFrame ?? null;
  }

  hasHangingFeet(): boolean {
    return OrderOptionUtil.hasHangingFeet(this.frame);
  }

  getOption(frame: PartFrameData | null): OrderOptionData | null {
    return FeetUtil.retrieveOption(frame);
  }

  update(): void {
    const plan = this.config.project.data;
    if (plan) FeetUtil.update(plan);
    this.show();
  }

  show(): void {
    this.label.ask();
  }

  /** Frames without feet show none, unless they have no bar to stand on. */
  private draw(): void {
    const layer = this.views.sketch?.hangingFeet;
    if (!layer) return;
    layer.removeChildren();
    const { frame } = this;
    const value = String(frame?.hangingFeet?.heightOption?.value ?? '');
    if (!frame?.bounds || !this.hasHangingFeet()) return;
    // The foot of an arch is its second side.
    if (value === '0' && (frame.hasIndex3 || !FrameUtil.hasNoSectionFrame(frame))) return;
    const view = createView('PartFeetText');
    if (!view) return;
    const data = assign(new PartTextData({ type: 'feet', label: value }), { part: frame, view });
    const { left, right, bottom } = frame.bounds;
    assign(view, { data, x: (left + right) / 2, y: bottom + DISTANCE, visible: frame.visible });
    view.draw(value);
    layer.addChild(view);
  }

  /** @param height of the main frame's feet, in mm */
  changeHeight(height: number): void {
    const { frame } = this;
    if (!frame) return;
    frame.hangingFeet ??= new HangingFeetData();
    frame.hangingFeet.height = String(height);
    this.show();
  }

  /** What the user has given for the height of the feet, in mm; 0 without feet. */
  getOptionValue(frame: PartFrameData | null): number {
    return frame?.main ? Number(this.getOption(frame)?.value) || 0 : 0;
  }

  /** Down to where the feet are drawn, in mm; 0 without feet. */
  getBottom(): number {
    return this.hasHangingFeet() ? (this.frame?.area?.bounds.bottom ?? 0) + ROOM : 0;
  }
}
