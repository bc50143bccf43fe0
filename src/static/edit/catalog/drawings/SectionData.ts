/*
 * Turns a stored drawing into typed shapes with y pointing down, or a combined section into child
 * sections that are known by id, place and colour. parse() chooses between the two by whether the
 * data has "datas"; the plain path also gathers the points that tools snap to. setSectionType() is
 * a separate step, as it needs the group that the section belongs to and compares ids with it.
 */
import { num, record, text } from '@edit/framework/records/record';
import { type JsonMap, VO } from '@edit/framework/records/VO';
import { Point } from '@edit/geometry/plane/Point';
import { ArcData } from './ArcData';
import { CircleData } from './CircleData';
import { flatGroups } from './flatGroups';
import { GraphicsConsts } from './GraphicsConsts';
import { LineData } from './LineData';
import { MarkPointData } from './MarkPointData';
import { PointData } from './PointData';
import { PolygonData } from './PolygonData';
import { SectionConsts } from './SectionConsts';
import type { SectionGroupData } from './SectionGroupData';
import { TrackDataCVERP } from './TrackDataCVERP';

/** The flat list under a key in groups; none when the drawing has no such key. */
function groups<T>(drawing: JsonMap, key: string, size: number, build: (...values: number[]) => T): T[] | null {
  const flat = drawing[key];
  // Null, not an empty list, marks a missing key, and a value that isn't an array counts as
  // missing.
  return Array.isArray(flat) ? flatGroups(flat, size).map((group) => build(...group)) : null;
}

/**
 * No direction is passed, because MarkPointData derives it from the type when it parses.
 */
const markPoints = (drawing: JsonMap): MarkPointData[] | null =>
  groups(drawing, GraphicsConsts.MARKPOINT, 3, (x, y, type) => new MarkPointData({ x, y: 0 - y!, type }));

/** A cross-section: a drawing in mm, stored with y pointing up and held with y pointing down, or placed members. */
export class SectionData extends record(VO, {
  /** 1 has its base point in the middle, not at the left. */
  align: num('align', 0),
  stype: num('stype', 0),
  toptype: num('toptype', 0),
  name: text('name'),
  codenum: text('codenum'),
  is_combine: num('is_combine', 0),
}) {
  /** A member type of SectionConsts, once it is classified. */
  declare sectionType: string;
  // Each is none when the drawing lacks it.
  declare points: PointData[] | null;
  declare lines: LineData[] | null;
  declare circles: CircleData[] | null;
  declare arcs: ArcData[] | null;
  declare polygons: PolygonData[] | null;
  declare markpoints: MarkPointData[] | null;
  /** Where drawing tools snap to, as points and as sorted coordinates. */
  declare absorbPoint: Point[];
  declare absorbX: number[] | null;
  declare absorbY: number[] | null;
  declare trackData: TrackDataCVERP;
  declare childSection: SectionData[] | null;
  declare color: string;
  declare oriColor: string;
  declare tx: number;
  declare ty: number;
  declare parentData: SectionData | null;
  declare groupData: SectionGroupData | null;

  constructor(raw?: object | string | null) {
    super(raw, 'section');
  }

  protected override __initProp(): void {
    super.__initProp();
    this.points = this.lines = this.circles = this.arcs = this.polygons = this.markpoints = null;
    this.absorbPoint = [];
    this.absorbX = this.absorbY = null;
    this.childSection = null;
    // The drawing's lists above start afresh at each call, while ??= from here on keeps what is
    // already set, so that a second call doesn't lose the type, place or colours.
    this.sectionType ??= '';
    this.trackData ??= new TrackDataCVERP();
    this.color ??= '';
    this.oriColor ??= '';
    this.tx ??= 0;
    this.ty ??= 0;
    this.parentData ??= null;
    this.groupData ??= null;
  }

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    if (this.data.datas) this.parseBuiltupData(this.data.datas as JsonMap);
    else this.parseData(this.data);
  }

  parseData(drawing: JsonMap): void {
    // 0 - y flips the axis: a stored 25 becomes -25. A stored 0 stays 0, where -y would make it
    // -0.
    this.points = groups(drawing, GraphicsConsts.POINT, 2, (x, y) => new PointData({ x, y: 0 - y! }));
    this.lines = groups(
      drawing,
      GraphicsConsts.LINES,
      4,
      (startX, startY, endX, endY) => new LineData({ startX, startY: 0 - startY!, endX, endY: 0 - endY! }),
    );
    this.circles = groups(
      drawing,
      GraphicsConsts.CIRCLES,
      3,
      (x, y, radius) => new CircleData({ x, y: 0 - y!, radius }),
    );
    // Only the centre is flipped. The angles stay as stored, since ArcData counts them as if y
    // pointed up.
    this.arcs = groups(
      drawing,
      GraphicsConsts.ARCS,
      5,
      (x, y, radius, startAngle, endAngle) => new ArcData({ x, y: 0 - y!, radius, startAngle, endAngle }),
    );
    const polylines = drawing[GraphicsConsts.POLYLINES];
    // The raw outlines go in unflipped, as PolygonData.parse() negates y itself; doing it here too
    // would turn them back.
    this.polygons = Array.isArray(polylines) ? polylines.map((raw: object) => new PolygonData(raw)) : null;
    this.markpoints = markPoints(drawing);

    // These loops append, so they count on __initProp() having emptied the list. Circles and arcs
    // add no points.
    for (const { x, y } of this.points ?? []) this.absorbPoint.push(new Point(x, y));
    for (const { startX, startY, endX, endY } of this.lines ?? [])
      this.absorbPoint.push(new Point(startX, startY), new Point(endX, endY));
    for (const { vertices } of this.polygons ?? [])
      for (const { x, y } of vertices) this.absorbPoint.push(new Point(x, y));
  }

  /** Reads the members of a combined section. */
  parseBuiltupData(combined: JsonMap): void {
    // A combined section without tracksInfo gets an empty list, not null, and SectionGroupData
    // still writes it with children.
    const entries = (combined.tracksInfo ?? []) as readonly JsonMap[];
    this.childSection = entries.map((entry) => SectionData.member(entry));
    this.markpoints = markPoints(combined);
  }

  /** A section that is known by its place only. */
  static member(entry: JsonMap): SectionData {
    // With an id alone parse() finds no shapes, so the lists stay null; the place comes from the
    // entry afterwards.
    const section = new SectionData({ id: entry.id });
    section.trackData = new TrackDataCVERP(entry);
    section.oriColor = String(entry.color ?? '');
    return section;
  }

  /** Classifies the section by its part in the group. */
  setSectionType({ baseMat, fanMatId }: SectionGroupData): void {
    // The first match wins, so the order decides: if baseMat and fanMatId are both '12', section
    // '12' is the base line.
    const types: readonly [id: string, type: string][] = [
      [baseMat, SectionConsts.TYPE_BASELINE],
      [fanMatId, SectionConsts.TYPE_LEAFMAIN],
      [SectionConsts.ID_GLASS, SectionConsts.TYPE_GLASS],
      [SectionConsts.ID_GAUZE, SectionConsts.TYPE_GAUZE],
      [SectionConsts.ID_SECURITYMESH, SectionConsts.TYPE_SECURITYMESH],
    ];
    this.sectionType = types.find(([id]) => id === this.id)?.[1] ?? SectionConsts.TYPE_LEAFOTHER;
  }
}
