import { PartTextUtil } from '@edit/calculation/follow/PartTextUtil';
import { TextPlaceUtil } from '@edit/calculation/follow/TextPlaceUtil';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { RailHeightUtil } from './RailHeightUtil';

/** Lets the rails of sashes stand in line with those of another one, from the top; the lowest fill takes the rest. */
export class RailAdjustHeightCommand extends DWCommand {
  readonly targets: readonly PartFanData[];

  constructor(
    readonly origin: PartFanData,
    targets: readonly PartFanData[],
  ) {
    super();
    this.targets = targets.filter((fan) => fan !== origin);
  }

  override processExecute(): void {
    const heights = (this.origin.fillRails ?? []).map((rail) => RailHeightUtil.get(rail));
    for (const fan of this.targets) {
      const rails = fan.fillRails ?? [];
      if (rails.length !== heights.length) continue;
      const whole = RailHeightUtil.heightOf(fan);
      const sum = heights.reduce((total, height) => total + height, 0);
      const rest = whole - (sum - heights[0]!);
      rails.forEach((rail, i) => {
        // A sash that is too low for them keeps their proportions.
        const height = rest < 0 ? (heights[i]! * whole) / sum : i ? heights[i]! : rest;
        RailHeightUtil.set(rail, fan, height);
      });
    }
    const fills = [this.origin, ...this.targets].flatMap(({ fillRails }) => fillRails ?? []);
    for (const text of PartTextUtil.getFillRails(fills)) TextPlaceUtil.placeFillRail(text); // else they would stand in others
    this.logics.text.update();
  }
}
