import { HangingFeetData } from '@edit/document/frames/HangingFeetData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { OrderOptionData } from '@edit/document/parts/OrderOptionData';
import { OrderOptionUtil } from '@edit/document/parts/OrderOptionUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { NoInstance } from '@edit/framework/core/NoInstance';

/** The hanging feet under the main frame. */
export class FeetUtil extends NoInstance {
  /** The order option that asks for the height of a frame's feet. */
  static retrieveOption(frame: PartFrameData | null): OrderOptionData | null {
    return OrderOptionUtil.hasHangingFeet(frame) ? OrderOptionUtil.retrieveOptionVariableData('djgd', frame) : null;
  }

  static update({ mainFrame: frame }: ProjectData): void {
    const option = FeetUtil.retrieveOption(frame);
    if (!frame || !option) return;
    const feet = (frame.hangingFeet ??= new HangingFeetData());
    if (feet.heightOption === option) return;
    // After a change of the series its own option counts, since its answer is the one that is ordered.
    if (feet.heightOption) feet.height = String(Number(option.value) || 0);
    feet.heightOption = option;
  }
}
