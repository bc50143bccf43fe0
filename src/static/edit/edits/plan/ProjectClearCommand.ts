import { WallType } from '@edit/codes/WallType';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { StaticsUtil } from '@edit/document/plan/StaticsUtil';
import { WallData } from '@edit/document/walls/WallData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { Journal, type Write } from '@edit/framework/records/Journal';
import { assign } from '@edit/framework/records/assign';

/** What the design consists of. */
const MAPS = [
  'parts',
  'areas',
  'edges',
  'vertexes',
  'images',
  'texts',
  'leafTexts',
  'glassTexts',
  'fillRailTexts',
  'metalTexts',
  'cornerTexts',
  'walls',
] as const;

/** Of the hole in the wall, before anything is drawn, in mm. */
const HOLE = 2000;

/** Takes everything out of the plan that was drawn. What is known of its order and customer stays. */
export class ProjectClearCommand extends DWCommand {
  private readonly project = this.config.project.data as ProjectData;

  override get available(): boolean {
    return !this.project.empty;
  }

  override processExecute(): void {
    const { config, logics, project } = this;
    logics.select.disselect();
    logics.shortcut.displayMenu(false);
    for (const name of MAPS) project[name].clear();
    const ruler = { offset: 0, visible: true };
    project.frameWall = new WallData({ type: WallType.FRAME, vRuler: { ...ruler }, hRuler: { ...ruler } });
    assign(project, { hostIDs: [], setMainCount: 0, version: config.version.version });
    Journal.assign(project, 'hasHostIDs', false);
    Journal.assign(project, 'thumbData', null);
    StaticsUtil.restoreNumber(project);
    logics.project.updateDesign();
    assign(project, { holeWidth: HOLE, holeHeight: HOLE, sillWidth: 0, sillHeight: 0 });
  }

  /** There is nothing in it that could get lost, unless somebody has taken photos on site. */
  protected override edited(writes: readonly Write[]): void {
    super.edited(writes);
    if (!this.project.holeList.length) Journal.assign(this.project, 'needSave', false);
  }
}
