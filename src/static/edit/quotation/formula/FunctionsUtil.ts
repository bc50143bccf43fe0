/*
 * Answers the calls that quotation formulas make by looking at the plan around the current part,
 * VariableUtil.curr1, which has to be set before. Most functions go from that part to its host
 * frame, leaf, sash or bars and reduce what they find to a number or a text; the catalog prices
 * need no part at all. The glass areas share one path: getFansInFrame picks the sashes, glassOf
 * takes their glass, a condition filters it and areaOf adds up. The helpers below the class are
 * constants that exist only once the module has loaded, so nothing may call them while the class
 * is being set up.
 */
import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import { TechnicsUtil } from '@edit/catalog/materials/TechnicsUtil';
import { SchemeUtil } from '@edit/catalog/schemes/SchemeUtil';
import { FanType } from '@edit/codes/FanType';
import { childrenOf, edgeOf, isPart, type Kinds } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { ProfileType } from '@edit/codes/ProfileType';
import { SchemeType } from '@edit/codes/SchemeType';
import type { LayerData } from '@edit/document/fills/LayerData';
import type { PartFillData } from '@edit/document/fills/PartFillData';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { linesOf } from '@edit/document/graph/kinds';
import type { PartMetalFrameData } from '@edit/document/hardware/PartMetalFrameData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { OrderOptionData } from '@edit/document/parts/OrderOptionData';
import { OrderOptionUtil } from '@edit/document/parts/OrderOptionUtil';
import type { PartData } from '@edit/document/parts/PartData';
import type { PartPositionData } from '@edit/document/parts/PartPositionData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { StaticsUtil } from '@edit/document/plan/StaticsUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { MathUtil } from '@edit/geometry/MathUtil';
import { ShapeSectionUtil } from '@edit/geometry/plane/ShapeSectionUtil';
import { FormulaTreeUtil, type Value } from './FormulaTreeUtil';
import { SectionCraftExporter } from './SectionCraftExporter';
import { VariableUtil } from './VariableUtil';

type Property = 'propertyA' | 'propertyB' | 'propertyC' | 'propertyD' | 'propertyE' | 'propertyF';
type Fields = Readonly<Record<string, Value | undefined>>;

const { FRAME, FAN, LEAF, TRANSFER, STICK, STICK_FAN, GLASS, YARN, METAL_FAN, METAL_FRAME } = PartCode;
const { equal } = FormulaTreeUtil;

/** Bars that stand for the part they belong to. */
const MEMBERS: Kinds<PartSectionData> = new Set([
  PartCode.SECTION_FRAME,
  PartCode.SECTION_FRAME_ACCESS,
  PartCode.SECTION_FAN,
  PartCode.SECTION_FAN_ACCESS,
  PartCode.SECTION_TRANSFER,
  PartCode.SECTION_TRANSFER_ACCESS,
  PartCode.SECTION_STICK,
  PartCode.SECTION_STICK_ACCESS,
]);
/** Parts with bars at numbered places. */
const HOLDERS: ReadonlySet<string> = new Set([FRAME, FAN, TRANSFER, STICK, STICK_FAN]);

/**
 * A name of undefined gives undefined at once, so a property number beyond the end of a name list
 * ends as a missing value instead of a lookup under the key "undefined".
 */
const fieldOf = (record: object | null | undefined, name: string | undefined): Value | undefined =>
  name === undefined ? undefined : (record as Fields | null | undefined)?.[name];
/**
 * Read anew at each call, because the part that formulas are about changes while the module stays
 * loaded.
 */
const current = (): PartData | null => VariableUtil.curr1;
/**
 * Goes through the host of the current part, so the functions built on it work from parts inside a
 * frame; a host of another kind gives null.
 */
const frame = (): PartFrameData | null => {
  const host = current()?.host;
  return isPart(host, FRAME) ? host : null;
};
/**
 * Doesn't climb: a formula about a sash or a bar gets null here, even if that part lies in a leaf.
 */
const leaf = (): PartLeafData | null => {
  const part = current();
  return isPart(part, LEAF) ? part : null;
};
/**
 * Only the first glass of a sash is looked at, so a sash enters an area sum at most once.
 */
const glassOf = (fan: PartFanData): PartGlassData | null => childrenOf(fan, GLASS)[0] ?? null;
/** Those at numbered places. */
const barsOf = (part: PartData): PartPositionData[] =>
  childrenOf(part, PartUtil.SECTIONS).filter((bar): bar is PartPositionData => bar.discriminator.includes('IPosition'));
/**
 * Takes both kinds of hardware in one list, in the order of the children; callers that take the
 * first match depend on that order.
 */
const metalsOf = (part: PartData | null, label: Value): PartMetalFrameData[] =>
  childrenOf(part, METAL_FAN, METAL_FRAME).filter((metal) => equal(metal.label, label));

/**
 * What formulas may call, under the short names that they use. Each looks at the plan around the part that the formula
 * is about. What isn't there counts as 0, an empty text or nothing; lengths in mm, areas in m².
 */
export class FunctionsUtil extends NoInstance {
  /**
   * The place in this list is what formulas pass to gjdjx as a number, from 0 for XQS to 6 for
   * XZZ, so a changed order would change the result of stored formulas.
   */
  static readonly LINES = ['XQS', 'XFJ', 'XFC', 'XZJ', 'XCR', 'XJG', 'XZZ'] as const;
  /**
   * Place 0 and 1 are the kinds that kqxmj accepts.
   */
  static readonly FILL_KEYS = [GLASS, YARN] as const;
  /**
   * wjprop reads places 0 to 3 from the profile of the hardware and 4 and 5 from the hardware
   * itself, so a name put in between would move that border.
   */
  static readonly METAL_PROPS = ['id', 'label', 'number', 'price', 'offset', 'offsetGround'] as const;
  /**
   * Shared by kblmj, kgymj and blprop, which take the place as a number: 1 is the label, 5 the
   * thickness, 7 the largest area.
   */
  static readonly GLASS_PROPS = [
    ...(['id', 'label', 'number', 'basicType', 'materialTypeName'] as const),
    ...(['thickness', 'price', 'maxAcreage'] as const),
  ];
  /**
   * Shorter than the glass list: for kfamj a property number of 3 or more has no name and gives 0.
   */
  static readonly SCHEME_PROPS = ['id', 'label', 'number'] as const;

  static get config(): DWConfig {
    return DWConfig.instance;
  }

  /**
   * Null and undefined become an empty text, not "null", while 0 stays "0".
   */
  static string(value?: Value): string {
    return String(value ?? '');
  }

  // --- glass areas of the frame ---

  /** The fixed lights and glazed sashes of the frame, without those whose fill is divided. */
  static getFansInFrame(leafKind: Value = 2): PartFanData[] {
    // Leaf kind 2 lets all leaves pass; another number has to equal the type of the leaf. A text
    // that is no number becomes NaN, which equals nothing, so no sash is left.
    return childrenOf(frame(), LEAF)
      .filter(({ type }) => Number(leafKind) === 2 || Number(type) === Number(leafKind))
      .flatMap((each) => childrenOf(each, FAN))
      .filter(({ fillRails, type }) => !fillRails && (type === FanType.BRIGHT || type === FanType.GLASS));
  }

  static getFans(leafKind: Value = 2): PartFanData[] {
    return FunctionsUtil.getFansInFrame(leafKind);
  }

  /**
   * The layer is compared with the index that the layer itself carries, not with its place in the
   * list. The three functions after this one differ only in the profile field that they compare.
   */
  static kbltpidmj(layer: Value, materialType: Value): number {
    return layerArea(layer, 'materialType', materialType);
  }

  static kbltpmj(layer: Value, typeName: Value): number {
    return layerArea(layer, 'materialTypeName', typeName);
  }

  static kblnamj(layer: Value, label: Value): number {
    return layerArea(layer, 'label', label);
  }

  static kblnummj(layer: Value, number: Value): number {
    return layerArea(layer, 'number', number);
  }

  /**
   * The general form of the functions above, with the field given by number and a choice of leaf
   * kind. Property 5 with value 6 counts glass whose layer has a thickness of 6. The field is made
   * a text before it is compared, so a missing one counts as empty.
   */
  static kblmj(layer: Value, prop: Value, value: Value, leafKind: Value = 2): number {
    const name = FunctionsUtil.GLASS_PROPS[Number(prop)];
    if (!name) return 0;
    return glassArea(leafKind, (glass) => {
      const profile = layerOf(glass, layer)?.profile;
      return profile != null && equal(FunctionsUtil.string(fieldOf(profile, name)), value);
    });
  }

  /**
   * Glass without technics is ruled out first, since reading its id would fail; the whole area of
   * a matching glass counts, whichever layers it has.
   */
  static kblgyidmj(id: Value): number {
    return glassArea(2, ({ technics }) => technics !== null && equal(technics.id, id));
  }

  static kblgynummj(number: Value): number {
    return glassArea(2, ({ technics }) => technics !== null && equal(technics.number, number));
  }

  static kblgymj(label: Value): number {
    return glassArea(2, ({ technics }) => technics !== null && equal(technics.label, label));
  }

  /**
   * Property numbers follow the glass list here too; a field that the technics record lacks is
   * compared as an empty text.
   */
  static kgymj(prop: Value, value: Value, leafKind: Value = 2): number {
    return recordArea('technics', FunctionsUtil.GLASS_PROPS[Number(prop)], value, leafKind);
  }

  static kfamj(prop: Value, value: Value, leafKind: Value = 2): number {
    return recordArea('glass', FunctionsUtil.SCHEME_PROPS[Number(prop)], value, leafKind);
  }

  /** Of fills that are ordered elsewhere. */
  static kqxmj(kind: Value, leafKind: Value = 2): number {
    // 0 asks for glass and 1 for screens; other numbers find no code and give 0. The screens come
    // from the same fixed lights and glazed sashes as the glass.
    const code = FunctionsUtil.FILL_KEYS[Number(kind)];
    if (!code) return 0;
    const fills = FunctionsUtil.getFansInFrame(leafKind).map((fan) => childrenOf(fan, code)[0]);
    return areaOf(fills.filter((fill) => fill?.cancle));
  }

  // --- counts ---

  /** @param kind 0 fixed leaves, 1 glazed sashes, 2 screens; `all` other than 1 leaves out cancelled fills */
  static kbgsnum(kind: Value = 1, all: Value = 1): number {
    const host = frame();
    const every = Number(all) === 1;
    if (!host) return 0;
    switch (Number(kind)) {
      case 0:
        return StaticsUtil.staticsNumLeafBrights(host, every);
      case 1:
        return StaticsUtil.staticsNumFanGlasses(host, every);
      case 2:
        return StaticsUtil.staticsNumFanYarns(host, every);
      default:
        return 0;
    }
  }

  static kzscnt(number: Value): number {
    return childrenOf(frame(), LEAF).filter(({ scheme }) => scheme && equal(scheme.number, number)).length;
  }

  /** Accessories that come with the leaf's hardware of that name. */
  static wjpjsl(label: Value): number {
    // Goes from the sashes to their hardware and on to the option ids of its template. Ids are
    // counted, not distinct items, so an accessory listed by two pieces counts twice. Items that
    // aren't found, have the number 000 or are labelled 空 or 无 ("empty", "none") stand for no
    // accessory.
    return childrenOf(leaf(), FAN)
      .flatMap((fan) => metalsOf(fan, label))
      .flatMap((metal) => {
        // The catalog lookup needs the right kind along with the id: hardware of type 2 lists
        // packs, the rest single accessories.
        const kind = metal.type === 2 ? ProfileType.ACCESS_PAK : ProfileType.ACCESS_NUM;
        return (metal.temMetal?.optionIDs ?? []).map((id) => ProfileUtil.retrieveProfile(id, kind));
      })
      .filter((item) => item && item.number !== '000' && !['空', '无'].includes(item.label)).length;
  }

  /**
   * Counts drain holes by placing them with getDrains and taking the length of the result, so
   * count and drilling positions agree. A free stretch of 2100 with margin 50 and spacing 500 has
   * 2000 / 500 + 1 = 5 holes. A spacing that isn't above 0 makes getDrains throw as soon as there
   * is a bar.
   */
  static pskcnt(
    side: Value = 0,
    margin: Value = 0,
    spacing: Value = 500,
    leafFilter: Value = 2,
    startCut: Value = 0,
    endCut: Value = 0,
    split: Value = 1,
  ): number {
    // Has to keep the order of getDrains' parameters. The conversion matters because getDrains
    // compares the leaf filter and the split with ===, where the text "1" would not match 1.
    const numbers = [margin, spacing, leafFilter, startCut, endCut, split].map(Number);
    const [m, s, f, a, b, k] = numbers as [number, number, number, number, number, number];
    return barsAt(current(), Number(side)).reduce(
      (sum, bar) => sum + SectionCraftExporter.getDrains(bar, m, s, f, a, b, k).length,
      0,
    );
  }

  // --- hardware ---

  /** @param byId 1: `key` is the id of the hardware, else its name */
  static wjprop(prop: Value, key: Value, byId: Value = 0): string {
    const part = current();
    // Hardware hangs on the sash, so a formula about one of its bars looks there.
    const owner = isPart(part, PartUtil.CODE_SECTION_FAN) ? part.fan : part;
    const items = childrenOf(owner, METAL_FAN, METAL_FRAME);
    // If several pieces match, the last one wins, whereas numberOf and the offset functions below
    // take from the front.
    const item = items.findLast(({ id, label }) => equal(Number(byId) === 1 ? id : label, key));
    if (!item) return '';
    const index = Number(prop);
    // Has no name in METAL_PROPS because it lies in the layout and not directly on the hardware.
    if (index === 6) return FunctionsUtil.string(item.layout.offsetFanBottomInFan);
    const name = FunctionsUtil.METAL_PROPS[index];
    return FunctionsUtil.string(fieldOf(index < 4 ? item.profile : item, name));
  }

  static wjidbh(label: Value): string {
    return numberOf(current(), label);
  }

  /**
   * 0 can mean an offset of 0 as well as no such hardware; a formula can't tell them apart.
   */
  static wjlzd(label: Value): number {
    return metalsOf(current(), label)[0]?.layout.offsetCenter ?? 0;
  }

  static wjlsd(label: Value): number {
    return metalsOf(current(), label)[0]?.layout.offsetFanBottom ?? 0;
  }

  /**
   * Works only in formulas about a leaf. Note that split comes before track, both here and in the
   * call, while dsprop takes them the other way round.
   */
  static zswjbh(label: Value, split: Value = 0, track: Value = 0): string {
    const owner = leaf();
    const fans = owner ? PartUtil.retrieveFansByLeaf(owner, Number(split), Number(track)) : [];
    // A sash without that hardware gives an empty text, which is skipped: numbers "", "H1", ""
    // yield "H1".
    return fans.map((fan) => numberOf(fan, label)).findLast(Boolean) ?? '';
  }

  // --- profile bars ---

  static clbh(number: Value, index: Value = 0, order: Value = 0): string {
    const part = current();
    return (part && FunctionsUtil.getSectionInPart(part, number, Number(index), Number(order))?.profile?.number) || '';
  }

  static gjdjx(line: Value, number: Value, index: Value, order: Value = 0): number {
    const part = current();
    const profile = part && FunctionsUtil.getSectionInPart(part, number, Number(index), Number(order))?.profile;
    const { LINES } = FunctionsUtil;
    // Out-of-range line numbers are pulled to the nearest end: 9 reads XZZ and -1 reads XQS.
    const code = LINES[MathUtil.clamp(Number(line), 0, LINES.length - 1)];
    return profile && code ? ProfileUtil.retrieveOffset(profile, code) : 0;
  }

  /**
   * The current part must hold the bars itself; unlike getSectionInPart, this doesn't go from a
   * bar to its parent. A position matches only if it has exactly two pieces around "_": with pos
   * "0", "x_0" fits, "x" and "x_0_1" don't.
   */
  static clcd(number: Value, pos: Value = '0'): number {
    const part = current();
    const members = part && HOLDERS.has(part.code) ? barsOf(part) : [];
    const member = members.find((each) => {
      const pieces = each.position.split('_');
      return equal(each.number, number) && pieces.length === 2 && equal(pieces[1], pos);
    });
    return member ? Number(FunctionsUtil.getBudgetLength(member)) : 0;
  }

  /**
   * @param order 0 the first bar of the number at the place, else which of several: 1 the first, -1 the last
   */
  static getSectionInPart(part: PartData, number: Value, index: number, order: number): PartPositionData | null {
    // A formula about a bar means the part that the bar belongs to, so both lead to the same list
    // of bars.
    const owner = isPart(part, MEMBERS) ? part.parent : part;
    if (!owner || !HOLDERS.has(owner.code)) return null;
    const members = barsOf(owner).filter((member) => equal(member.number, number));
    // Without an order the place is compared with index, with an order it is compared with
    // positionIndex, which several bars may share.
    if (!order) return members.find((member) => member.index === index) ?? null;
    const there = members.filter((member) => member.positionIndex === index);
    // The sign gives the direction and the amount the rank: 2 is the second from the front, -1 the
    // last. A rank beyond the end takes the outermost bar, so 5 among three bars gives the third.
    // The filtered copy is sorted, not the part's own list.
    there.sort((a, b) => (a.index - b.index) * Math.sign(order));
    return there[MathUtil.clamp(Math.abs(order), 1, there.length) - 1] ?? null;
  }

  /** As the cut list has it: with what the catalog adds. */
  static getBudgetLength(member: PartSectionData): Value {
    const { layout, formulaOffset } = member;
    const isArc = layout.line !== null && ShapeSectionUtil.isArc(layout.line);
    const length = MathUtil.float(isArc ? layout.arcLength : layout.length, 4);
    // These texts stand for no addition, so no formula is evaluated. Otherwise the formula is
    // worked out about the bar itself and added: 1200.4 with a result of 2 gives 1202.4. The
    // length keeps four decimals until then, so that only the sum is cut to one.
    if (['', 'undefined', '0'].includes(formulaOffset)) return MathUtil.float(length, 1);
    const { data } = VariableUtil.value(formulaOffset, member, FunctionsUtil.config.project.data);
    return MathUtil.float(Number(FormulaTreeUtil.add(length, (data as Value | undefined) ?? null)), 1);
  }

  // --- order options ---

  static propa(variable: Value): string {
    return FunctionsUtil.propString(variable, 'propertyA');
  }

  static propb(variable: Value): number {
    return FunctionsUtil.propNumber(variable, 'propertyB');
  }

  static propc(variable: Value): number {
    return FunctionsUtil.propNumber(variable, 'propertyC');
  }

  static propd(variable: Value): number {
    return FunctionsUtil.propNumber(variable, 'propertyD');
  }

  static prope(variable: Value): number {
    return FunctionsUtil.propNumber(variable, 'propertyE');
  }

  static propf(variable: Value): number {
    return FunctionsUtil.propNumber(variable, 'propertyF');
  }

  /** A property lists one entry for each answer; without an answer the first one counts. */
  static propString(variable: Value, property: Property): string {
    // Options are those of the host, not of the part; the first with the variable counts.
    const option = current()?.host?.orderOptions?.find((each) => equal(each.variable, variable));
    // With the choices a, b, c, the answer b and the property "10,20,30", placeOf gives 1 and the
    // result is "20". A list shorter than the choices gives an empty text for the missing place.
    // Splitting gives at least one entry, so entries is empty only without an option, and option!
    // below relies on that.
    const entries = option ? String(option[property] ?? '').split(',') : [];
    return (entries.length && entries[placeOf(option!)]) || '';
  }

  static propNumber(variable: Value, property: Property): number {
    // Entries keep the blanks around their commas, as in "10, 20", so they are trimmed before they
    // become a number.
    return VariableUtil.modnum(FunctionsUtil.propString(variable, property).trim());
  }

  // --- panes and sashes ---

  /** @param strip which piece of a divided fill, from 1 */
  static blprop(prop: Value = 0, layer: Value = 1, strip: Value = 1): Value {
    const part = current();
    if (!isPart(part, FAN)) return null;
    // Only a sash with a rail has several pieces of fill to choose from; elsewhere strip has no
    // effect.
    const fill = part.rail ? part.fillRails?.[Number(strip) - 1] : PartUtil.retrieveFillInFan(part);
    const layers = (fill as PartGlassData | null | undefined)?.layers ?? [];
    // Layers are counted by their place in the list here, whereas the area functions go by the
    // index of the layer.
    const profile = layers[FunctionsUtil.getIndex(layers, Number(layer))]?.profile;
    return fieldOf(profile, FunctionsUtil.GLASS_PROPS[Number(prop)]) ?? null;
  }

  /** From 1; 0 stands for the last one. */
  static getIndex(layers: readonly LayerData[], layer: number): number {
    // With three layers, 1 gives 0 and 0 gives 2. An empty list gives -1, which finds no layer.
    return (layer || layers.length) - 1;
  }

  /** @param prop 0 name, 1 module number, 2 and 3 width and height of the opening, 4 and 5 those of the sash as made */
  static dsprop(prop: Value = 0, mode: Value = 0, track: Value = 0, split: Value = 0): Value {
    const part = current();
    const fan = part && FunctionsUtil.getFan(part, Number(track), Number(split), Number(mode));
    if (!fan) return '';
    const { label, bale, width, height, layout } = fan;
    // A measure of 0 is kept as 0; only a missing value becomes an empty text.
    return [label, bale, width, height, layout.length, layout.height][Number(prop)] ?? '';
  }

  /** @param mode 1 the sash that names the leaf, else the one of a track and split, of which 0 means any */
  static getFan(part: PartData, track: number, split: number, mode: number): PartFanData | null {
    // Bars and fills of a sash stand for that sash; from there on only a sash or a leaf gets a
    // result.
    const own = isPart(part, PartUtil.CODE_SECTION_FAN, PartUtil.FILLS) ? part.fan : part;
    if (!isPart(own, FAN, LEAF)) return null;
    const isFan = isPart(own, FAN);
    const owner = isFan ? own.leaf : own;
    if (mode === 1) return owner && PartUtil.retrieveFanById(owner);
    // A sash asked without track and split means itself; a leaf goes on to the search, where the
    // first match is taken.
    if (isFan && track <= 0 && split <= 0) return own;
    return (owner && PartUtil.retrieveFansByLeaf(owner, split, track)[0]) ?? null;
  }

  // --- catalog prices ---

  static pricebl(thickness: Value, materialType: Value): number {
    const glasses = FunctionsUtil.config.profile.glasses.toArray();
    const found = glasses.filter(
      (glass) => equal(glass.thickness, thickness) && equal(glass.materialType, materialType),
    );
    // The highest price among matching glasses. The leading 0 keeps an empty result from becoming
    // -Infinity.
    return Math.max(0, ...found.map(({ price }) => price));
  }

  static pricefa(id: Value): number {
    return SchemeUtil.retrieveData(FunctionsUtil.string(id), SchemeType.GLASS)?.price ?? 0;
  }

  static pricegy(id: Value): number {
    return TechnicsUtil.retrieveTechnics(FunctionsUtil.string(id))?.price ?? 0;
  }
}

// --- areas ---

const areaOf = (fills: readonly (PartFillData | null | undefined)[]): number => {
  // Uses the enclosing rectangle, so an arched or slanted pane counts with its full width and
  // height: 1000 by 1500 mm gives 1.5 m². Rounding comes after the sum, so the errors of single
  // panes don't add up.
  const areas = fills.map((fill) => (fill?.area ? fill.area.bounds.width * fill.area.bounds.height : 0));
  return MathUtil.float(areas.reduce((sum, area) => sum + area, 0) * 1e-6, DesignConsts.ACCURACY);
};

/**
 * Sashes without glass are dropped before the condition is asked, so conditions may read the glass
 * without a check.
 */
const glassArea = (leafKind: Value, counts: (glass: PartGlassData) => boolean): number =>
  areaOf(
    FunctionsUtil.getFansInFrame(leafKind)
      .map(glassOf)
      .filter((glass) => glass && counts(glass)),
  );

const layerOf = ({ layers }: PartGlassData, index: Value): LayerData | undefined =>
  layers?.find((layer) => equal(layer.index, index));

const layerArea = (layer: Value, field: string, value: Value): number =>
  glassArea(2, (glass) => {
    // Catches both a missing layer and a layer without a profile; such glass doesn't count, even
    // if an empty value is asked for.
    const profile = layerOf(glass, layer)?.profile;
    return profile != null && equal(fieldOf(profile, field), value);
  });

/**
 * Without a name the answer is 0 and the plan isn't searched.
 */
const recordArea = (record: 'technics' | 'glass', name: string | undefined, value: Value, leafKind: Value): number =>
  name
    ? glassArea(
        leafKind,
        (glass) => glass[record] !== null && equal(FunctionsUtil.string(fieldOf(glass[record], name)), value),
      )
    : 0;

// --- parts ---

const numberOf = (part: PartData | null, label: Value): string =>
  metalsOf(part, label).find(({ profile }) => profile)?.profile?.number ?? '';

/** The bars that drain holes are asked for. */
function barsAt(part: PartData | null, side: number): PartSectionData[] {
  if (!part) return [];
  if (isPart(part, PartUtil.SECTIONS)) return [part];
  // Only frames and sashes have sides to choose from. A bar stands for itself and a mullion for
  // the lines of its edge, whatever the side; other parts have no bars here.
  const sides = isPart(part, FRAME, FAN) ? (part.area?.edges ?? []).filter(({ index }) => index === side) : [];
  const edges = part.code === STICK ? linesOf(edgeOf(part)) : sides;
  return edges.map((each) => PartUtil.retrieveSectionMainByEdge(each)).filter((bar) => bar !== null);
}

/** Place of the answer among the choices. */
function placeOf(option: OrderOptionData): number {
  const { value, options } = option;
  // An unanswered option takes place 0, as does one without choices.
  if (value === '' || value === 0 || !options?.length) return 0;
  // Answer and choices go through the same conversion, so that === compares like with like. An
  // answer that isn't among the choices gives -1, which is raised to the first place.
  const answer = OrderOptionUtil.convertValue(value);
  return Math.max(
    0,
    options.findIndex((choice) => OrderOptionUtil.convertValue(choice) === answer),
  );
}
