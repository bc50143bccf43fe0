import type { ProjectData } from '@edit/document/plan/ProjectData';
import { DWCommand } from '@edit/framework/commands/DWCommand';

/** Sets the height or the width of the wall under the main frame. */
export class FrameSillHeightChangeCommand extends DWCommand {
  /** @param newValue in mm */
  constructor(
    private readonly project: ProjectData,
    private readonly property: 'sillHeight' | 'sillWidth',
    private readonly newValue: number,
  ) {
    super();
  }

  override processExecute(): void {
    const { logics, newValue, project, property } = this;
    const isHeight = property === 'sillHeight';
    // A sill that gets its first height is as wide as the main frame.
    if (isHeight && !project.sillWidth && !project.sillHeight && newValue >= 0)
      project.sillWidth = project.mainFrame?.area?.bounds.width ?? 0;
    if (!isHeight) project.autosillWidth = false;
    project[property] = newValue;
    logics.sketch.updateFrameWall(false);
    if (isHeight) logics.ruler.updateMetalRuler();
  }
}
