import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { OutLineData } from '@edit/document/walls/OutLineData';
import type { RawSection } from '@edit/document/walls/readOutline';
import { readWall } from '@edit/document/walls/readWall';
import { WallHoleData } from '@edit/document/walls/WallHoleData';
import { KXObject } from '@edit/framework/core/KXObject';
import { inEditor } from '@edit/framework/registries/inEditor';
import { Polygon2D } from '@edit/geometry/plane/Polygon2D';
import { Polygon2DUtil } from '@edit/geometry/plane/Polygon2DUtil';
import { D3ProjectType } from '@edit/model3d/D3ProjectType';
import { OutlineRow, showSite } from './OutlineRow';

/** What a site has measured around one wall opening. Only the first carries more than its outline. */
export interface SiteEntry {
  readonly outLine?: readonly RawSection[];
  readonly holes?: readonly (readonly RawSection[])[];
  readonly walls?: readonly object[];
  /** The hole that the design belongs into. */
  readonly current?: readonly RawSection[];
}

/** What was measured on site: the walls and openings that the design is for. */
export class SiteDrawing extends inEditor(KXObject) {
  /** Shows them, and puts the design into the opening that it belongs to. */
  parseData(): void {
    if (!this.config.yun.projectInfo) return;
    this.addOutLines();
    this.addWall();
    this.addHoles();
    this.layoutCanvas();
    this.logics.ruler.updateRulers();
  }

  private get site(): readonly SiteEntry[] {
    return (this.config.yun.projectInfo ?? []) as SiteEntry[];
  }

  private addOutLines(): void {
    const { config, views } = this;
    const outlines = this.site.map((entry) => new OutLineData(entry)).filter(({ shape }) => shape);
    const row = new OutlineRow(outlines);
    config.outLineDatas = outlines;
    config.outLineData = outlines.find(({ index }) => index === 0) ?? config.outLineData;
    config.dataOffSetX = row.offsetX;
    config.dataOffSetY = row.y;
    if (views.sketch) row.show(views.sketch.outLines);
  }

  /** The outlines come first: they tell where the holes lie. */
  private addHoles(): void {
    const layer = this.views.sketch?.holes;
    layer?.removeChildren();
    for (const raw of this.site[0]?.holes ?? []) {
      const hole = new WallHoleData(raw);
      if (layer && hole.shape) showSite(layer, 'WallHoleView', hole);
    }
  }

  /** Only of a winter garden the walls themselves were measured. */
  private addWall(): void {
    if (this.config.yun.projectType !== D3ProjectType.WG) return;
    for (const raw of this.site[0]?.walls ?? []) {
      const wall = readWall(raw);
      if (wall) this.plan?.walls.set(wall.id, wall);
    }
  }

  private layoutCanvas(): void {
    const { plan } = this;
    const points = new WallHoleData(this.site[0]?.current).shapePoints;
    const main = plan && ProjectUtil.calculateProjectMainRect(plan);
    if (!points || !main) return;
    const { left, top } = Polygon2DUtil.bounds(new Polygon2D(points));
    this.logics.sketch.moveDesign(left - main.left, top - main.top);
  }
}
