import { GlassHoleUtil, type HolePlace } from '@edit/calculation/follow/GlassHoleUtil';
import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartGlassHoleData } from '@edit/document/fills/PartGlassHoleData';
import type { AreaData } from '@edit/document/graph/AreaData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh, RefreshStage } from '@edit/framework/commands/Refresh';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { SectionBomListLoadDataCommand } from '@edit/server/materials/SectionBomListLoadDataCommand';
import { runLoads } from '@edit/server/runLoads';

/** A hole as the sketch shows it. */
export interface HoleView {
  readonly data: PartGlassHoleData | null;
  choose(selected: boolean): void;
}

/** Holes that are drilled through glass. */
export class GlassHoleLogic extends DWLogic {
  /** The glass whose holes the dialog shows. */
  data: PartGlassData | null = null;
  /** The one that the dialog was last opened from. */
  curHoleView: HoleView | null = null;
  private readonly list = new Refresh(RefreshStage.PANELS, () => {
    if (this.data) this.views.glassHole?.updateView(this.data);
  });

  /** What the hole is measured in: the frame, or the sash that holds the glass. */
  getBounds({ part, position }: PartGlassHoleData): Rectangle {
    return GlassHoleUtil.bounds(part, position);
  }

  getArea({ part, position }: PartGlassHoleData): AreaData | null {
    return (position.includes('框') ? part?.frame?.area : part?.area) ?? null;
  }

  /** Keeps the hole in its place when what it is measured in had another size before, in mm. */
  scaleHoleData(hole: PartGlassHoleData, oldWidth: number, oldHeight: number): void {
    GlassHoleUtil.scale(hole, oldWidth, oldHeight);
  }

  /** Opens the dialog with the holes of a glass, after loading what is needed for its size. */
  displayView(show: boolean, glass: PartGlassData | null = null): void {
    const { plan, views } = this;
    const open = (): void => {
      this.data = show ? glass : null;
      if (show) views.glassHole?.updateView(glass, true);
      this.logics.design.displayView(views.glassHole, show);
    };
    const series = glass?.frame?.bom;
    if (!show || !series || plan?.partsOf(PartCode.SECTION_STICK).every(({ profile }) => profile)) return open();
    void runLoads([new SectionBomListLoadDataCommand(series)]).then(this.forPlan(open));
  }

  /** To be called when a glass has got or lost holes. */
  updateList(): void {
    this.list.ask();
  }

  /** Shows which hole is chosen. */
  clickChoose(chosen: object | null): void {
    for (const view of this.holeViews) view.choose(view === chosen);
  }

  findHoleView(hole: PartGlassHoleData): HoleView | null {
    return this.holeViews.find(({ data }) => data === hole) ?? null;
  }

  private get holeViews(): readonly HoleView[] {
    return (this.views.sketch?.glassHole.children ?? []) as unknown as readonly HoleView[];
  }

  /** The holes of each glass in the leaf. */
  findGlassHole(leaf: PartLeafData): (readonly PartGlassHoleData[])[] {
    return PartUtil.retrieveGlassInLeaf(leaf).map(({ holeInfo }) => holeInfo);
  }

  /** Whether a hole with these values would lie outside of its pane. What is no number lies nowhere. */
  checkOutside(hole: PartGlassHoleData, values: Partial<PartGlassHoleData>): boolean {
    const { part } = hole;
    if (!isPart(part, PartCode.GLASS)) return true;
    const { position, left, right, top, bottom } = hole;
    const place: HolePlace = { position, left, right, top, bottom, ...values };
    return !GlassHoleUtil.holds(part, GlassHoleUtil.center(part, place));
  }

  /** The distances by which a row of the panel places its hole, in mm. */
  getPositionParam({
    position,
    x,
    y,
  }: {
    readonly position: string;
    readonly x: number;
    readonly y: number;
  }): Partial<Record<'left' | 'right' | 'top' | 'bottom', number>> {
    if (!/^(框|玻璃)[左右][上下]$/.test(position)) return {};
    return {
      [GlassHoleUtil.isLeft(position) ? 'left' : 'right']: x,
      [GlassHoleUtil.isTop(position) ? 'top' : 'bottom']: y,
    };
  }
}
