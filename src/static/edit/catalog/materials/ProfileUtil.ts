import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { PartVocabulary } from '@edit/codes/PartVocabulary';
import { ProfileType } from '@edit/codes/ProfileType';
import type { PartData } from '@edit/document/parts/PartData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { NoticeData } from '@edit/framework/messages/NoticeData';
import type { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { CrossSectionUtil } from '../drawings/CrossSectionUtil';
import type { SchemeGlassData } from '../schemes/SchemeGlassData';
import type { ProfileData } from './ProfileData';
import { ProfileGauzeData } from './ProfileGauzeData';
import { ProfileGlassData } from './ProfileGlassData';
import type { ProfileMetalData } from './ProfileMetalData';
import type { ProfileMetalPackData } from './ProfileMetalPackData';
import type { ProfileSectionData } from './ProfileSectionData';
import { ProfileYarnData } from './ProfileYarnData';
import type { TechnicsData } from './TechnicsData';

type ID = string | number | null | undefined;
type AnyProfile = ProfileData | SchemeGlassData;

const { SECTION, ACCESS_LEN, ACCESS_NUM, ACCESS_PAK, FILL_GLASS, FILL_YARN, FILL_GLASS_SCHEME, FILL_GAUZE } =
  ProfileType;

const find = <T>(map: KeyedCollection<T>, id: ID): T | null => map.get(String(id)) ?? null;

/** The records of the ids that are loaded, in the order of the ids. */
const findAll = <T>(map: KeyedCollection<T>, ids: readonly ID[]): T[] =>
  ids.map((id) => find(map, id)).filter((record) => record !== null);

/** Finds the loaded profiles. Lengths in mm. */
export class ProfileUtil extends NoInstance {
  static readonly ASSIST_LABELS: Readonly<Record<string, string>> = {
    XQS: '起始线',
    XZZ: '终止线',
    XCR: '插入线',
    XFC: '插入线（反向）',
    XJG: '见光线',
    XFJ: '见光线（反向）',
  };

  static readonly MIRRORED = CrossSectionUtil.MIRRORED;

  /** Profiles that stand for any glass, screen or mesh in an edge material. */
  static readonly DEFAULT_FILL_IDS: Readonly<Record<string, string>> = {
    [PartCode.GLASS]: '900',
    [PartCode.YARN]: '901',
    [PartCode.GAUZE]: '902',
  };

  /**
   * The order of the profiles of an edge, by which edge materials are matched. As texts, "12" goes before "9".
   */
  static compareIDs(a: { id: string }, b: { id: string }): number {
    return a.id < b.id ? -1 : Number(a.id > b.id);
  }

  // --- one record ---

  static retrieveSection(id: ID): ProfileSectionData | null {
    return find(DWConfig.instance.profile.sections, id);
  }

  static retrieveAccessLen(id: ID): ProfileSectionData | null {
    return find(DWConfig.instance.profile.sections, id);
  }

  static retrieveGlass(id: ID): ProfileGlassData | null {
    return find(DWConfig.instance.profile.glasses, id);
  }

  static retrieveYarn(id: ID): ProfileYarnData | null {
    return find(DWConfig.instance.profile.yarns, id);
  }

  static retrieveGauze(id: ID): ProfileGauzeData | null {
    return find(DWConfig.instance.profile.gauzes, id);
  }

  static retrieveTechnics(id: ID): TechnicsData | null {
    return find(DWConfig.instance.profile.technics, id);
  }

  static retrieveMetal(id: ID): ProfileMetalData | null {
    return find(DWConfig.instance.profile.metals, id);
  }

  static retrieveMetalPack(id: ID): ProfileMetalPackData | null {
    return find(DWConfig.instance.profile.packs, id);
  }

  /** @param field "number" looks for the catalog number, anything else for the id */
  static retrieveProfile(value: string | number, type: number, field = 'id'): AnyProfile | null {
    const map = ProfileUtil.mapOf(type);
    if (!map) return null;
    const wanted = String(value);
    if (field !== 'number') return map.get(wanted) ?? null;
    return map.toArray().find((profile) => profile.number === wanted) ?? null;
  }

  /** Empty when no loaded profile has the number. */
  static retrieveProfileID(type: number, number: string): string {
    const searched = [SECTION, ACCESS_LEN, ACCESS_NUM, ACCESS_PAK, FILL_GLASS, FILL_YARN] as number[];
    return (number && searched.includes(type) && ProfileUtil.retrieveProfile(number, type, 'number')?.id) || '';
  }

  /** Meshes aren't looked up by type: their designs name them by id alone. */
  private static mapOf(type: number): KeyedCollection<AnyProfile> | null {
    const { profile, scheme } = DWConfig.instance;
    const maps: Readonly<Record<number, object>> = {
      [SECTION]: profile.sections,
      [ACCESS_LEN]: profile.sections,
      [ACCESS_NUM]: profile.metals,
      [ACCESS_PAK]: profile.packs,
      [FILL_GLASS]: profile.glasses,
      [FILL_YARN]: profile.yarns,
      [ProfileType.FILL_TECHNICS]: profile.technics,
      [FILL_GLASS_SCHEME]: scheme.glasses,
    };
    return (maps[type] as KeyedCollection<AnyProfile> | undefined) ?? null;
  }

  // --- several records; what isn't loaded is left out ---

  static retrieveGlasses(ids: readonly ID[]): ProfileGlassData[] {
    return findAll(DWConfig.instance.profile.glasses, ids);
  }

  static retrieveYarns(ids: readonly ID[]): ProfileYarnData[] {
    return findAll(DWConfig.instance.profile.yarns, ids);
  }

  static retrieveGauzes(ids: readonly ID[]): ProfileGauzeData[] {
    return findAll(DWConfig.instance.profile.gauzes, ids);
  }

  static retrieveMetals(ids: readonly ID[]): ProfileMetalData[] {
    return findAll(DWConfig.instance.profile.metals, ids);
  }

  static retrieveMetalPacks(ids: readonly ID[]): ProfileMetalPackData[] {
    return findAll(DWConfig.instance.profile.packs, ids);
  }

  static retrieveTechnicses(ids: readonly ID[] | Readonly<Record<string, ID>>): TechnicsData[] {
    return findAll(DWConfig.instance.profile.technics, Object.values(ids));
  }

  /** None rather than an empty list. */
  static retrieveSections(ids: readonly ID[], sorted = true): ProfileSectionData[] | null {
    const sections = findAll(DWConfig.instance.profile.sections, ids);
    if (sorted) sections.sort(ProfileUtil.compareIDs);
    return sections.length ? sections : null;
  }

  // --- hardware ---

  /**
   * @param kind 2 for packs, otherwise items
   * @param filter 0 all ids, 1 those that are loaded, 2 the others
   */
  static retrieveSortedMetalIDs(ids: readonly string[], kind: number, filter = 1): string[] {
    const { packs, metals } = DWConfig.instance.profile;
    const map: KeyedCollection<ProfileMetalData> = kind === 2 ? packs : metals;
    return ids.filter((id) => filter === 0 || map.contains(id) === (filter === 1));
  }

  /** @param kind 1 for an item, otherwise a pack */
  static retrieveMetalOrPackNumber(id: string, kind: number): string | undefined {
    const { numbersMetal, numbersMetalPack } = DWConfig.instance.profile;
    const loaded = kind === 1 ? ProfileUtil.retrieveMetal(id) : ProfileUtil.retrieveMetalPack(id);
    return loaded ? loaded.number : (kind === 1 ? numbersMetal : numbersMetalPack)[id];
  }

  // --- edge materials ---

  /** The profile that a part counts as in its edge material: fills count by their kind alone. */
  static retrieveSapwoodProfileByPart(part: PartData): ProfileData | null {
    if (isPart(part, PartVocabulary.SECTIONS)) return part.profile;
    const fill = ProfileUtil.retrieveFillID(part.code);
    return fill ? ProfileUtil.retrieveSapwoodProfile(fill) : null;
  }

  static retrieveSapwoodProfile(id: string | number): ProfileData | null {
    const { GLASS, YARN, GAUZE } = PartCode;
    const fills = ProfileUtil.DEFAULT_FILL_IDS;
    const wanted = String(id);
    if (wanted === fills[GLASS]) return ProfileUtil.retrieveGlass(wanted);
    if (wanted === fills[YARN]) return ProfileUtil.retrieveYarn(wanted);
    if (wanted === fills[GAUZE]) return ProfileUtil.retrieveGauze(wanted);
    return ProfileUtil.retrieveSection(wanted);
  }

  static retrieveSapwoodProfiles(ids: readonly (string | number)[], sorted = true): ProfileData[] {
    const profiles = ids.map((id) => ProfileUtil.retrieveSapwoodProfile(id)).filter((profile) => profile !== null);
    return sorted ? profiles.sort(ProfileUtil.compareIDs) : profiles;
  }

  static retrieveFillID(code: string): string | undefined {
    return ProfileUtil.DEFAULT_FILL_IDS[code];
  }

  /**
   * The face whose colour a member of a combined profile takes.
   * @param reverse how the edge material changes the faces: 1 swaps them, 2 to 6 join some in one colour
   */
  static reverseChildColor(reverse: number, side: string): string {
    const face = side.toLowerCase();
    const further = face === 'c' || face === 'd';
    if (reverse === 1) return face === 'a' ? 'b' : face === 'b' ? 'a' : face;
    if (reverse === 2) return further ? face : 'a';
    if (reverse === 3) return further ? face : 'b';
    const third = { 4: ['a'], 5: ['b'], 6: ['a', 'b'] }[reverse] ?? [];
    return third.includes(face) ? 'z' : face;
  }

  // --- cross-sections ---

  static calculateSectionBounds(profile: ProfileSectionData): Rectangle {
    return CrossSectionUtil.bounds(profile);
  }

  static getOffset(profile: ProfileSectionData, code: string, otherwise: string, value: number): number {
    return CrossSectionUtil.ownOffset(profile, code, otherwise, value);
  }

  /** Where a line lies once the edge material has placed the profile, see `CrossSectionUtil.offset`. */
  static retrieveOffset(
    profile: ProfileSectionData,
    code: string,
    scaleX = 1,
    scaleY = 1,
    rotation = 0,
    reverse = 1,
  ): number {
    return CrossSectionUtil.offset(profile, code, scaleX, scaleY, rotation, reverse);
  }

  // --- display ---

  static retrieveTypeName(profile: ProfileData): string {
    return profile.typeName;
  }

  static retrieveColor(profile: ProfileData): number {
    return profile.color;
  }

  static tip(notice: NoticeData): void {
    ReferLogics.instance.notice.tip(notice);
  }

  // --- the profiles that stand for any fill ---

  static createGlass(): ProfileGlassData {
    const glass = new ProfileGlassData({
      id: '900',
      codenum: 'G900',
      boliname: '示意玻璃',
      thickness: '16',
      materieltype: FILL_GLASS,
      lucency: 0.95,
      reflect: 0.06,
      color_depth: 1,
    });
    glass.diffuseData = './assets/images/fills/glass.png';
    return glass;
  }

  static createYarn(): ProfileYarnData {
    const yarn = new ProfileYarnData({
      id: '901',
      boli_id: '901',
      codenum: 'Y901',
      boliname: '示意纱网',
      thickness: '2',
      materieltype: FILL_YARN,
    });
    yarn.diffuseData = './assets/images/fills/yarn.png';
    return yarn;
  }

  static createGauze(): ProfileGauzeData {
    const gauze = new ProfileGauzeData({
      id: 902,
      boli_id: '902',
      codenum: 'G902',
      boliname: '示意防盗网',
      thickness: '36',
      materieltype: FILL_GAUZE,
    });
    gauze.diffuseData = './assets/images/fills/yarn.png';
    return gauze;
  }
}
