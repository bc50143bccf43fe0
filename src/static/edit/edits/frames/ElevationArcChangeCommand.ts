import type { ElevationArc, PartFrameData } from '@edit/document/frames/PartFrameData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { checkSizes } from '../parts/checkNumbers';
import { VertexChangeCommand } from './VertexChangeCommand';

/** Bends a frame along its width, changes how it is bent, or makes it straight again. */
export class ElevationArcChangeCommand extends DWCommand {
  readonly arcInfoOld: ElevationArc | null;
  readonly arcInfoNew: ElevationArc | null;

  /**
   * @param arcInfoNew none makes the frame straight; it keeps its width
   * @param resize gives the frame the width that the arc is long
   */
  constructor(
    readonly frame: PartFrameData,
    arcInfoOld: ElevationArc | null,
    arcInfoNew: ElevationArc | null,
    readonly resize = true,
  ) {
    super();
    this.arcInfoOld = arcInfoOld && { ...arcInfoOld };
    this.arcInfoNew = arcInfoNew && { ...arcInfoNew };
  }

  override processExecute(): void {
    const { arcInfoNew, frame, resize } = this;
    if (arcInfoNew) {
      const { angle, arcLength, chordHeight, chordLength, radius } = arcInfoNew;
      checkSizes(angle, arcLength, chordHeight, chordLength, radius);
    }
    if (arcInfoNew && resize) {
      const { arcLength } = arcInfoNew;
      new VertexChangeCommand(frame, 'x', arcLength).execute();
    }
    frame.arcInfo = arcInfoNew;
    this.logics.elevationArc.update();
  }
}
