import type { TechnicsData } from '@edit/catalog/materials/TechnicsData';
import type { SchemeGlassData } from '@edit/catalog/schemes/SchemeGlassData';
import type { TemplateGlassData } from '@edit/catalog/templates/TemplateGlassData';
import { FanType } from '@edit/codes/FanType';
import { childrenOf, isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { FrameUtil } from '../frames/FrameUtil';
import type { PartMetalFrameData } from '../hardware/PartMetalFrameData';
import type { PartLeafData } from '../leaves/PartLeafData';
import type { PartData } from '../parts/PartData';
import { PartUtil } from '../parts/PartUtil';
import type { FillRail } from '../rails/FillRail';
import type { PartFillData } from './PartFillData';
import type { PartGlassData } from './PartGlassData';
import type { PartGlassHoleData } from './PartGlassHoleData';

const EMPTY = '空';

/** Values of a series' switch that let names stand on glass. */
const NAMED: readonly number[] = [2, 3];

/** Describes glasses and finds them. */
export class GlassUtil extends NoInstance {
  /** The make-ups that the catalog permits; with automatic choice, first those made for the fill's size. */
  static retrieveProviderAutofit(glass: PartGlassData): readonly SchemeGlassData[] | null {
    if (!glass.temGlass) return null;
    const options = glass.temGlass.optionGlasses;
    if (!options || !glass.fan?.autofitGlass) return options;
    const acreage = glass.area?.acreage ?? 0;
    const fitting = options.filter(
      (option) => option.acreageAutofitable && option.acreageMin <= acreage && acreage <= option.acreageMax,
    );
    return [...fitting, ...options.filter((option) => !option.acreageAutofitable)];
  }

  /**
   * The panes with the gaps between them and the processing, as "5+12A+6(T)".
   * @param withVisibility leaves the text empty where the series hides it
   */
  static createGlassLabel(fill: PartFillData | FillRail | null, withVisibility = false): string {
    if (!fill || (withVisibility && !isNamed(fill))) return '';
    const { layers, glass, technics } = fill as PartGlassData | FillRail;
    if (!layers?.length) return EMPTY;
    return compose(
      layers.filter(({ deleted }) => !deleted).map((layer) => layer.profile?.label),
      glass,
      technics,
    );
  }

  /** What the fill would be called with the defaults of its make-up. */
  static retrieveDefaultLabel({ glass }: PartGlassData): string {
    if (!glass?.layers?.length) return '';
    return compose(
      glass.layers.map((layer) => layer.profileDefault?.label),
      glass,
      glass.defaultTechnics,
    );
  }

  /** The glasses of a frame's fixed lights and glazed sashes, and the pieces of those that mullions divide. */
  static retrieveGlassInFrame(part: PartData): PartGlassData[] {
    if (!isPart(part, PartCode.FRAME)) return [];
    return childrenOf(part, PartCode.LEAF)
      .flatMap((leaf) => childrenOf(leaf, PartCode.FAN))
      .filter((fan) => fan.type === FanType.GLASS || fan.type === FanType.BRIGHT)
      .flatMap((fan) => childrenOf(fan, PartCode.GLASS))
      .flatMap((glass) => [glass, ...childrenOf(glass, PartCode.GLASS)]);
  }

  /**
   * The glass that all other leaves of the frame have, or all of the plan when the frame has no others. Empty when they
   * differ, or when the series alone has chosen the glass of some of them and of this leaf.
   * @param added the leaf and those that were added with it, which don't count
   */
  static retrieveChosenBeside(leaf: PartLeafData, added: readonly PartLeafData[]): string {
    const all = (leaf.home?.plan.frames ?? []).flatMap((frame) => GlassUtil.retrieveGlassInFrame(frame));
    const formers = all.filter((glass) => !added.includes(glass.leaf!));
    const near = formers.filter(({ frame }) => frame === leaf.frame);
    const others = near.length ? near : formers;
    const [label = '', another] = new Set(others.map((glass) => GlassUtil.createGlassLabel(glass)));
    const isOwnChosen = all.some((glass) => glass.leaf === leaf && isChosen(glass));
    return another === undefined && (isOwnChosen || others.every(isChosen)) ? label : '';
  }

  /** As the series glazes it by itself. */
  static isUsual({ isDefaultGlass, isDefaultTechnics, layers }: PartGlassData): boolean {
    const isPlain = layers?.length && layers.every((layer) => layer.profileID === layer.template?.defaultID);
    return Boolean(isDefaultGlass && isDefaultTechnics && isPlain);
  }

  /** Whether the series shows what its glass is called. */
  static isNamedBySeries({ bom }: PartGlassData): boolean {
    return bom !== null && NAMED.includes(bom.glassNameVisible);
  }

  static getAllHoleInfo(glasses: readonly PartGlassData[]): PartGlassHoleData[] {
    return glasses.flatMap((glass) => glass.holeInfo);
  }

  /** What is special about the shape of a glass, in one text. */
  static judgeGlassType(fill: PartFillData | null): string {
    if (!fill?.area || !isPart(fill, PartCode.GLASS)) return '矩形';
    const glass = fill;
    const shape = FrameUtil.getAreaShape(fill.area);
    const words = [
      glass.frame?.arcInfo ? '立面弧' : '',
      shape === 1 ? '平面弧' : '',
      glass.holeInfo.length || GlassUtil.retrieveHoleMetals(glass).length ? '开孔' : '',
      shape === 2 ? '异形' : '',
      shape === 0 ? '矩形' : '',
    ];
    return words.join('') || '矩形';
  }

  /** Hardware that the glass is drilled for. */
  static retrieveHoleMetals(glass: PartGlassData): PartMetalFrameData[] {
    if (!glass.fan) return [];
    return PartUtil.retrieveMetalsByPart(glass.fan).filter(({ profile, index }) => {
      if (!profile?.glassHoleOpen || index % 2 !== 0) return false;
      return profile.number !== '000' && profile.label !== EMPTY && profile.label !== '无';
    });
  }
}

const isChosen = (glass: PartGlassData): boolean => Boolean(glass.layers?.length) && !GlassUtil.isUsual(glass);

function compose(
  labels: readonly (string | undefined)[],
  glass: SchemeGlassData | null,
  technics: TechnicsData | null,
): string {
  const gaps = glass?.hollowThickness.split(',') ?? [];
  let text = '';
  labels.forEach((label, i) => {
    if (i > 0) {
      const gap = gaps.length > 1 ? gaps[Math.min(i, gaps.length) - 1]! : gaps[0] || '0A';
      text += `+${gap}${gap.trim() ? '+' : ''}`;
    }
    text += label || EMPTY;
  });
  const processed = technics && technics.number !== '000' && technics.label !== EMPTY;
  return processed ? `${text}(${technics.label})` : text;
}

/** Whether the series lets the glass be named: 1 never, 2 always, 3 only where it differs from the defaults. */
function isNamed(fill: PartFillData | FillRail): boolean {
  if (fill.code === 'fillRail') return isRailNamed(fill as FillRail);
  if (!isPart(fill, PartCode.GLASS)) return true;
  return fill.bom?.glassNameVisible !== 3 || !GlassUtil.isUsual(fill);
}

// With setting 3 a piece of a divided fill is named when nothing but its panes differs.
function isRailNamed(rail: FillRail): boolean {
  const fill = rail.fan && (PartUtil.retrieveFillInFan(rail.fan) as PartGlassData | null);
  const setting = fill?.bom?.glassNameVisible ?? 1;
  if (setting < 3) return setting === 2;
  const template = fill!.template as TemplateGlassData | null;
  return Boolean(
    rail.glass &&
    rail.glass === template?.glassDefault &&
    rail.technicsID === fill!.glass?.defaultTechnicsID &&
    rail.layers?.some((layer) => layer.profileID !== layer.template?.defaultID),
  );
}
