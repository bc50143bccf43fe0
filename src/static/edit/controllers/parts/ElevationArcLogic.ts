import { FrameUtil } from '@edit/document/frames/FrameUtil';
import type { ElevationArc, PartFrameData } from '@edit/document/frames/PartFrameData';
import { ElevationArcChangeCommand } from '@edit/edits/frames/ElevationArcChangeCommand';
import { ElevationArvMoveCommand } from '@edit/edits/frames/ElevationArvMoveCommand';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { D3ProjectType } from '@edit/model3d/D3ProjectType';

/** Frames that are bent along their width. */
export class ElevationArcLogic extends DWLogic {
  /** The radius that every arc has to have, in mm; 0 for none. */
  getFixRadius(): number {
    const { projectInfo, projectType } = this.config.yun;
    const [site] = (projectInfo ?? []) as { arcInfo?: Partial<ElevationArc> | null }[];
    return projectType === D3ProjectType.VE ? Number(site?.arcInfo?.radius) || 0 : 0;
  }

  /** @param top of the label of its arc, from the top of the frame, in mm */
  moveLabel(frame: PartFrameData, top: number): void {
    this.execute(new ElevationArvMoveCommand(frame, top));
  }

  /** To be called after an arc has changed. */
  update(): void {
    this.logics.select.disselect();
    this.logics.project.updateDesign();
  }

  displayView(visible: boolean): void {
    this.logics.design.displayView(this.views.elevationArc, visible);
  }

  /** Hands the frame to the panel. */
  initData(frame: PartFrameData): void {
    this.views.elevationArc?.initData(frame);
  }

  /** @param newArc none takes the arc away */
  resetFrame(frame: PartFrameData, oldArc: ElevationArc | null, newArc: ElevationArc | null): void {
    const change = (): void => this.execute(new ElevationArcChangeCommand(frame, oldArc, newArc));
    if (this.views.scaler)
      this.views.scaler.keepInSight(change); // with the label of the arc
    else change();
  }

  /** Takes the arc away from a frame that has one. */
  autoCancel(frame: PartFrameData): void {
    if (frame.arcInfo && frame.area && FrameUtil.checkElevationArc(frame.area))
      this.resetFrame(frame, frame.arcInfo, null);
  }

  /** @param on asks for the arc; otherwise the frame becomes flat */
  changeElevation(frame: PartFrameData, on: boolean): void {
    if (!on) return this.resetFrame(frame, frame.arcInfo, null);
    if (!frame.area || !FrameUtil.checkElevationArc(frame.area)) return void CVPrompt.show('异形暂不支持做立弧窗');
    this.displayView(true);
    this.initData(frame);
  }
}
