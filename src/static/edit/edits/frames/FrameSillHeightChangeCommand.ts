import type { Module } from '@edit/codes/kinds';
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
    if (isHeight && !project.sillWidth && !project.sillHeight && newValue >= 0) this.layBelow(project.currHost);
    if (!isHeight) project.autosillWidth = false;
    project[property] = newValue;
    logics.sketch.updateFrameWall(false);
    if (isHeight) logics.ruler.updateMetalRuler();
  }

  /** A sill that gets its first height is as wide as the main frame, or as the one that a line of an order is about. */
  private layBelow(host: Module | null): void {
    const { left = 0, width = 0 } = host?.bounds ?? {};
    this.project.sillWidth = width;
    this.project.frameWall.left = left;
  }
}
