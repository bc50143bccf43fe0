import type { SchemeStickFanData } from '@edit/catalog/schemes/SchemeStickFanData';
import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { AreaStickFanData } from '@edit/document/sashBars/AreaStickFanData';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { Point } from '@edit/geometry/plane/Point';
import { Shape2DUtil } from '@edit/geometry/plane/Shape2DUtil';
import { FillChoices } from '../fills/FillChoices';
import { type Drilled, PaneUtil } from './PaneUtil';
import { StickFanAddCommand } from './StickFanAddCommand';

interface Pane {
  readonly center: Point;
  readonly choices: FillChoices;
  readonly holes: readonly Drilled[];
}

/** How the mullions inside a sash divide it, for the sash that replaces it at the same place. */
export class SashDivision {
  private readonly mullions: readonly { scheme: SchemeStickFanData; ends: readonly [Point, Point] }[];
  private readonly panes: readonly Pane[];

  /** @param all for the same design: defaults of the panes stay, too */
  constructor(
    fan: PartFanData,
    private readonly all: boolean,
  ) {
    const bars = childrenOf(fan, PartCode.STICK_FAN);
    // In the order in which they were drawn: later ones end on earlier ones.
    this.mullions = (fan.areaStickFan?.splits ?? []).flatMap((edge) => {
      const scheme = bars.find((bar) => bar.edge === edge)?.scheme as SchemeStickFanData | null | undefined;
      return scheme ? [{ scheme, ends: [edge.p1!.point, edge.p2!.point] as const }] : [];
    });
    const fills = PaneUtil.panesOf(PartUtil.retrieveFillInFan(fan));
    this.panes = fills.flatMap((fill) => {
      const { area } = fill;
      return area ? [{ center: area.center, choices: new FillChoices(fill, all), holes: PaneUtil.holesOf(fill) }] : [];
    });
  }

  /**
   * Divides a sash in the plan in the same way, and gives each pane what was chosen for it. A sash of another series,
   * which has mullions of its own, stays whole and only has the holes.
   */
  giveTo(fan: PartFanData): void {
    const whole = fan.areaStickFan as AreaStickFanData | null;
    if (!whole) return;
    const panes = (): readonly AreaStickFanData[] => (whole.children ?? [whole]) as readonly AreaStickFanData[];
    for (const { ends, scheme } of this.mullions) {
      const middle = Point.interpolate(...ends, 0.5);
      const pane = panes().find(({ shape }) => Shape2DUtil.nexusPoint(shape, middle, DesignConsts.ACCURACY) === 1);
      if (pane && scheme.bom === fan.bom) new StickFanAddCommand(scheme, pane, ends, false).execute();
    }
    for (const { center, choices, holes } of this.panes) {
      const area = panes().find((pane) => Point.distance(pane.center, center) < 1);
      const heir = area && area !== whole ? PartUtil.retrieveFillInArea(area, fan.track) : null;
      if (heir) {
        if (!this.all) PaneUtil.reset(heir); // it has got what was chosen for the whole fill
        choices.giveTo(heir);
      } else PaneUtil.addHoles(PartUtil.retrieveFillInFan(fan), holes);
    }
  }
}
