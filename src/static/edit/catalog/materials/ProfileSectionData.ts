import { BaseLabel } from '@edit/codes/BaseLabel';
import { ResourceCode } from '@edit/codes/ResourceCode';
import { cloneJson } from '@edit/framework/records/cloneJson';
import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import { flag, link, list, num, record, text, toggle } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { AssistData } from '../drawings/AssistData';
import type { SectionPolygonData } from '../drawings/SectionPolygonData';
import { takeDrawing } from '../drawings/takeDrawing';
import { BomUtil } from '../products/BomUtil';
import { MaterialUtil } from './MaterialUtil';
import { ProfileData } from './ProfileData';
import { ProfileUtil } from './ProfileUtil';

/** Where a member stands in a combined profile. */
export interface MemberPlacement {
  id: string | number;
  /** The face whose colour it takes. */
  color?: string;
  x?: number;
  y?: number;
  xs?: number;
  ys?: number;
  /** In degrees. */
  ro?: number;
}

/** A cross-section as the catalog stores it: a drawing, or the members of a combined profile. */
export type SectionDrawing = JsonMap | readonly MemberPlacement[];

/** A bar profile: what frames, sashes, mullions and beads are cut from. Lengths in mm. */
export class ProfileSectionData extends record(ProfileData, {
  label: text('name'),
  image: text('materiel_img'),
  /** Addresses of the drawing in high and low quality. */
  source: text('json_file'),
  source_low: text('json_files'),
  univalent: num('price'),
  cost_price: num('cost_price'),
  /** Made up of members; such a profile has no drawing of its own. */
  group: flag('is_combine'),
  mids: list<string>('mids'),
  assistMetal: toggle('assist_metal', false, 1),
  // Colours of its own, taken instead of the part's: A for the indoor face, B for the outdoor one and single profiles.
  materialDefaultEnabled: toggle('is_def_color'),
  materialDefaultID: text('def_color'),
  materialDefault: link('def_color', (id) => MaterialUtil.retrieveData(id)),
  materialADefaultEnabled: toggle('indoor_is_def_color'),
  materialADefaultID: text('indoor_def_color'),
  materialADefault: link('indoor_def_color', (id) => MaterialUtil.retrieveData(id)),
  materialBDefaultEnabled: toggle('is_def_color'),
  materialBDefaultID: text('def_color'),
  materialBDefault: link('def_color', (id) => MaterialUtil.retrieveData(id)),
  /** Of its walls. */
  thickness: num('wallthickness', 0),
  width: num('materiel_w', 0),
  height: num('materiel_h', 0),
  /** Machining is exported for profiles that have one. */
  discern: text('discernCode'),
  bom: link('sys_id', (id) => BomUtil.retrieveData(id)),
}) {
  /** Grows with every drawing: the bounds of a combined profile follow from its members' drawings. */
  private static drawings = 0;

  /** Outlines of the drawing; for a combined profile the placements of its members. */
  declare infos: readonly (SectionPolygonData | MemberPlacement)[] | null;
  declare json_low: SectionDrawing | null;
  /** The members' ids, and for each face (a letter in lower case) its members; null for a single profile. */
  declare childIDs: readonly string[] | null;
  declare groups: Readonly<Record<string, readonly string[]>> | null;
  /** The face of each member. */
  declare colors: Readonly<Record<string, string>> | null;
  declare private drawing: SectionDrawing | null;
  declare private lines?: KeyedCollection<AssistData>;
  declare private measured?: { bounds: Rectangle; drawings: number };

  // The catalog is read again now and then; drawings are loaded once and stay.
  protected override __initProp(): void {
    super.__initProp();
    this.infos ??= null;
    this.drawing ??= null;
    this.json_low ??= null;
    this.childIDs ??= null;
    this.groups ??= null;
    this.colors ??= null;
    this.lines = undefined;
  }

  override get code(): string {
    return ResourceCode.SECTION;
  }

  /** In kg per metre. */
  get kgpm(): number {
    return MathUtil.float(this.getProperty('single', 'number', 0) as number, 2);
  }

  /** Lines across the section where bars are placed and cut, by their code. */
  get assists(): KeyedCollection<AssistData> {
    if (!this.lines) {
      const sets = this.getProperty('wiring_sets', 'list') as readonly JsonMap[];
      const lines = sets.map((set) => new AssistData(set));
      this.lines = KeyedCollection.of(lines, 'code');
    }
    return this.lines;
  }

  /** The high-quality cross-section, once it is loaded. */
  get json(): SectionDrawing | null {
    return this.drawing;
  }

  set json(value: SectionDrawing | null) {
    if (value || this.drawing) ProfileSectionData.drawings++;
    this.drawing = value;
    this.infos = this.childIDs = this.groups = this.colors = null;
    if (!value) return;
    takeDrawing(value, this);
    if (this.group) this.sortMembers(value as readonly MemberPlacement[]);
  }

  private sortMembers(members: readonly MemberPlacement[]): void {
    const groups: Record<string, string[]> = {};
    const colors: Record<string, string> = {};
    for (const { id, color = '' } of members) {
      const face = color.toLowerCase();
      (groups[face] ??= []).push(String(id));
      colors[String(id)] = face;
    }
    this.childIDs = members.map(({ id }) => String(id));
    this.groups = groups;
    this.colors = colors;
  }

  /** The members that are loaded, each with its place. One profile may be a member twice. */
  get members(): readonly { profile: ProfileSectionData; place: MemberPlacement }[] {
    if (!this.group) return [];
    return ((this.infos ?? []) as readonly MemberPlacement[]).flatMap((place) => {
      const profile = ProfileUtil.retrieveSection(place.id);
      return profile ? [{ profile, place }] : [];
    });
  }

  /** The members that are loaded; none when none is. */
  get children(): readonly ProfileSectionData[] | null {
    return this.childIDs && ProfileUtil.retrieveSections(this.childIDs, false);
  }

  /** What the drawing covers. The rectangle is shared: copy it before changing it. */
  get bounds(): Rectangle {
    if (this.measured?.drawings !== ProfileSectionData.drawings)
      this.measured = { bounds: ProfileUtil.calculateSectionBounds(this), drawings: ProfileSectionData.drawings };
    return this.measured.bounds;
  }

  /** Width between the start and the end line, 0 unless it has both. */
  get land(): number {
    const start = this.assists.get(BaseLabel.XQS);
    const end = this.assists.get(BaseLabel.XZZ);
    return start && end ? Math.abs(end.offset - start.offset) : 0;
  }

  protected override cloneAttributes(target: this): this {
    super.cloneAttributes(target);
    target.json = cloneJson(this.json);
    target.json_low = cloneJson(this.json_low);
    return target;
  }

  override toPreview(): object {
    const { id, type, source, source_low, group } = this;
    const entry = { id, type, source, source_low, group };
    if (!group) return entry;
    const children = this.members.map(({ profile, place }) => {
      const { x = 0, y = 0, xs = 1, ys = 1, ro = 0, color = 0 } = place;
      return { ...profile.toPreview(), layout: { x, y, scaleX: xs, scaleY: ys, rotation: ro && -ro, color } };
    });
    return { ...entry, children };
  }
}
