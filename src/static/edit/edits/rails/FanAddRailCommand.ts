/*
 * Replaces the fill division of one sash by that of a scheme. The shape gives the shares of the
 * height, each share becomes a piece modelled on the whole fill, and a strut goes between
 * neighbouring pieces. Once both lists are on the sash, the texts are exchanged to match and the
 * selection is dropped.
 */
import { PartTextUtil } from '@edit/calculation/follow/PartTextUtil';
import type { SchemeRailData } from '@edit/catalog/schemes/SchemeRailData';
import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { RailShape } from '@edit/codes/RailShape';
import { LayerUtil } from '@edit/document/fills/LayerUtil';
import type { PartFillData } from '@edit/document/fills/PartFillData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { FillRail } from '@edit/document/rails/FillRail';
import { StrutRail } from '@edit/document/rails/StrutRail';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { assign } from '@edit/framework/records/assign';
import { FanDelRailCommand } from './FanDelRailCommand';
import { RailHeightUtil } from './RailHeightUtil';

/** Shares of the height, from the bottom up. */
const SHARES: Readonly<Record<string, readonly number[]>> = {
  [RailShape.BOTTOM]: [0.25, 0.75],
  [RailShape.MIDDLE]: [0.4, 0.2, 0.4],
};

/** Divides the fill of a sash with rails. Part of a larger change, which has the design drawn anew. */
export class FanAddRailCommand extends DWCommand {
  constructor(
    readonly fan: PartFanData,
    readonly scheme: SchemeRailData,
  ) {
    super();
  }

  override get available(): boolean {
    return PartUtil.retrieveFillInFan(this.fan) !== null;
  }

  override processExecute(): void {
    const { fan, logics, scheme } = this;
    // An earlier division goes first: its texts are found through fillRails, which is overwritten
    // below.
    if (fan.fillRails) new FanDelRailCommand(fan).execute();
    const fill = PartUtil.retrieveFillInFan(fan)!;
    const { numRails, shape } = scheme;
    // Shapes with fixed shares ignore numRails. Others are divided evenly: 3 rails give 4 pieces
    // of 0.25 each.
    const shares = SHARES[shape] ?? Array.from({ length: numRails + 1 }, () => 1 / (numRails + 1));
    const fillRails = shares.map((share, i) => this.createFill(fill, share, i + 1));
    // One strut fewer than pieces: the shares 0.4, 0.2, 0.4 give struts 1 and 2.
    const strutRails = shares.slice(1).map((_share, i) => assign(new StrutRail({ index: i + 1 }), { fan }));
    assign(fan, { rail: scheme, strutRails, fillRails });
    fan.fillRuler.offset = 0;
    fan.fillRuler.visible = true;

    // Each piece has a name of its own now.
    const names = fan.leaf ? PartTextUtil.getFanGlasses(fan.leaf).map((glass) => PartTextUtil.getGlasses(glass)) : [];
    PartTextUtil.remove(...names);
    if (isPart(fill, PartCode.GLASS)) PartTextUtil.add(...fillRails.map((each) => PartTextUtil.createFillRail(each)));
    logics.text.update();
    logics.select.disselect();
  }

  /**
   * Makes one piece, with index 1 at the bottom. A share of 0.25 in a height of 2000 mm gives a
   * realHeight of 500. Fills that are neither yarn nor glass pass on only their label.
   */
  private createFill(fill: PartFillData, share: number, index: number): FillRail {
    const { fan } = this;
    const rail = assign(new FillRail({ index, label: fill.label, percentHeight: share }), { fan });
    rail.realHeight = RailHeightUtil.heightOf(fan) * share;
    if (isPart(fill, PartCode.YARN)) rail.profile = fill.profile;
    if (!isPart(fill, PartCode.GLASS)) return rail;
    const { glass, layers, technics, temGlass } = fill;
    rail.glass = glass;
    rail.technics = technics;
    // Layers are created for the piece itself, so that later changes to one piece leave the others
    // alone; without glass or temGlass there are none.
    rail.layers = glass && temGlass ? LayerUtil.createDefaults(glass, temGlass, rail) : null;
    // Profiles are carried over by position; a layer without a counterpart in the whole fill keeps
    // its default.
    rail.layers?.forEach((layer, i) => (layer.profile = layers?.[i]?.profile ?? layer.profile));
    return rail;
  }
}
