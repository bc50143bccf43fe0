/*
 * Reads a stored list of placed profiles into a base track and member sections, and writes such a
 * list back. parse() sets the base apart from the members by its id; getTracksInfo() joins them
 * again with the base that the caller passes, so changes to the members reach tracksInfo only when
 * it is called.
 */
import { list, num, record, text } from '@edit/framework/records/record';
import { type JsonMap, VO } from '@edit/framework/records/VO';
import { MathUtil } from '@edit/geometry/MathUtil';
import { SectionConsts } from './SectionConsts';
import { SectionData } from './SectionData';
import { TrackDataCVERP } from './TrackDataCVERP';

/**
 * '0' is what baseMat, refMat and fanMatId hold by default, so it counts as no id, like an empty
 * text.
 */
const given = (id: string): boolean => id !== '' && id !== '0';

/** A number where that loses nothing: ids may be longer than a number is exact. */
const storedID = (id: string): string | number => (Number.isSafeInteger(Number(id)) && id ? Number(id) : id);

/**
 * Numeric ids sort by value, 9 before 10; as texts '10' would come first.
 */
const compare = (a: string | number, b: string | number): number => (a < b ? -1 : Number(a > b));

/** The sections that stand on one track of a layout, around a base section. */
export class SectionGroupData extends record(VO, {
  tracksNum: num('tracksNum', 0),
  tracks_order: text('tracks_order', '1'),
  position: text('position', '0'),
  baseMat: text('baseMat', '0'),
  refMat: text('refMat', '0'),
  fanMatId: text('fanMatId', '0'),
  sapwoodType: num('sapwoodType', 0),
  tracksInfo: list<JsonMap>('tracksInfo'),
}) {
  /** Fills that may stand on a track. */
  static readonly IGNORE: readonly string[] = [SectionConsts.ID_GLASS, SectionConsts.ID_GAUZE];

  declare sectionGroupID: string;
  declare baseTrack: TrackDataCVERP;
  declare baseColor: string;
  declare sectionDataVec: SectionData[];
  /** Sections that aren't members yet, and their ids. */
  declare tempIds: string[];
  declare tempSectionDataVec: SectionData[];

  constructor(raw?: object | string | null, sectionGroupID = '') {
    super(raw, 'section_group');
    this.sectionGroupID = sectionGroupID;
  }

  protected override __initProp(): void {
    super.__initProp();
    this.baseTrack = new TrackDataCVERP();
    this.sectionDataVec = [];
    this.baseColor ??= 'A';
    this.tempIds ??= [];
    this.tempSectionDataVec ??= [];
  }

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    // Stored ids may be numbers while baseMat is text, hence the String(). The base isn't added to
    // sectionDataVec, or getTracksInfo() would write it twice.
    for (const entry of this.tracksInfo)
      if (String(entry.id) === this.baseMat) this.baseTrack = new TrackDataCVERP(entry);
      else this.sectionDataVec.push(SectionData.member(entry));
  }

  createSectionData(id: string, type = ''): SectionData {
    const section = new SectionData({ id });
    section.sectionType = type;
    section.trackData.isMain = type === SectionConsts.TYPE_LEAFMAIN ? 1 : 0;
    // It waits in the temporary lists; getTracksInfo() doesn't write it until it is in
    // sectionDataVec.
    this.tempIds.push(id);
    this.tempSectionDataVec.push(section);
    return section;
  }

  /** Writes the members and the base into the stored list. */
  getTracksInfo(base: SectionData): void {
    const sections = [...this.sectionDataVec, base].filter(({ id }) => given(id));
    const entries = sections.map((section) => SectionGroupData.entry(section));
    entries.sort((a, b) => compare(a.id as string, b.id as string) || compare(a.color as string, b.color as string));
    // parse() finds the base by this id when the list is read again.
    this.baseMat = this.refMat = base.id;
    if (this.sapwoodType === 0) this.sapwoodType = 2;
    this.tracksInfo = entries;
  }

  private static entry({ id, trackData, childSection }: SectionData): JsonMap {
    const { x, y, scaleX, scaleY, rotation, color, isMain, partNo, reverse } = trackData;
    const entry: JsonMap = {
      id: storedID(id),
      x: MathUtil.float(x, 2),
      y: MathUtil.float(y, 2),
      xs: scaleX,
      ys: scaleY,
      ro: rotation,
      color,
      isMain,
      partNo,
    };
    // Null means a plain section. A combined one also stores reverse and its children, which keep
    // their order as only the outer list is sorted.
    if (!childSection) return entry;
    return { ...entry, reverse, children: childSection.map((child) => SectionGroupData.entry(child)) };
  }
}
