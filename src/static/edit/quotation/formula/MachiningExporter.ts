/*
 * Turns the crafts of a bar's template into machining entries on a record that the caller hands in
 * and reads afterwards. export runs through the crafts in their order, and the type of a craft
 * picks the routine. The routines work out the formulas with CraftUtil, for the bar alone or
 * together with the hardware, mullion or transfer bar that it meets, and inject values such as
 * laprev and jgfx. They share the record and its flags, so the order of the crafts can matter.
 */
import type { CraftData } from '@edit/catalog/templates/bars/CraftData';
import { AreaCode } from '@edit/codes/AreaCode';
import { isPart } from '@edit/codes/kinds';
import { LapTypeStick } from '@edit/codes/LapTypeStick';
import { PartCode } from '@edit/codes/PartCode';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import type { PartSectionTransferData } from '@edit/document/leaves/PartSectionTransferData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { sideOf } from '@edit/document/profiles/sideOf';
import type { JsonMap } from '@edit/framework/records/VO';
import { MathUtil } from '@edit/geometry/MathUtil';
import { CraftUtil } from './CraftUtil';
import type { FormulaParts } from './VariableUtil';

/**
 * Extra names that a formula can read: laprev is 1 or 2, jgfx one of the quoted faces below.
 */
type Injected = Readonly<Record<string, string | number>>;
/** What hole and slot records have in common. */
type List = 'drills' | 'chalks';

/** Machines read the fields of a record in this order, as far as it has them. */
const FIELDS = [
  'name',
  'category',
  'type',
  'formulaCode',
  'code',
  'formulaOffsetX',
  'offsetX',
  'formulaOffsetY',
  'offsetY',
  'formulaReverse',
  'reverse',
  'metalReverse',
  'metalRotation',
  'lapSection',
  'lapSectionRotate',
  'formulaSurce',
  'machiningSurface',
];

/** Machining faces by number, as texts for formulas. */
const [A, B, C, D] = ['"A"', '"B"', '"C"', '"D"'] as const;
/**
 * The category tells holes from slots and is written only for hardware.
 */
const HOLE = 1;
const SLOT = 3;

/** Writes the machining of one bar, as the catalog's formulas describe it, for the drilling and sawing centre. */
export class MachiningExporter {
  private readonly record: JsonMap & Record<List | 'tenons', JsonMap[]>;

  constructor(
    private readonly bar: PartSectionData,
    record: JsonMap,
  ) {
    // Fills the caller's own object and empties the three lists, so entries from an earlier export
    // don't pile up. Flags such as isTenon stay as they come.
    this.record = Object.assign(record, { drills: [], chalks: [], tenons: [] });
  }

  export(): void {
    // Keys are the craft types. A type without a routine, such as 8, is passed over. A type 4 that
    // follows a type 9 writes nothing, since addLeafTenons has already set isTenon.
    const routines: Readonly<Record<number, (craft: CraftData) => void>> = {
      1: (craft) => this.addHardware(craft, 'drills'),
      2: (craft) => this.addJoints(craft, 'drills'),
      3: (craft) => this.add('drills', this.entry(craft, this.bar)),
      4: (craft) => this.addTenon(craft),
      5: (craft) => this.addJoints(craft, 'chalks'),
      6: (craft) => this.add('chalks', this.entry(craft, this.bar)),
      7: (craft) => this.addHardware(craft, 'chalks'),
      9: (craft) => this.addLeafTenons(craft),
    };
    for (const craft of this.bar.temSection?.crafts ?? []) routines[craft.type]?.(craft);
  }

  private add(list: List, entry: JsonMap): void {
    // Builds the entry anew because an object keeps the order in which its keys are added. Keys
    // that FIELDS doesn't list are dropped; listed ones stay even if their value is null.
    this.record[list].push(Object.fromEntries(FIELDS.flatMap((key) => (key in entry ? [[key, entry[key]]] : []))));
    this.record[list === 'drills' ? 'isDrill' : 'isChalk'] = true;
  }

  /** Lengths have the decimals that the series asks for. */
  private length(formula: string, parts: FormulaParts, injected: Injected): number {
    // A formula without a usable number gives 0, so the machine record never holds NaN.
    return MathUtil.float(Number(CraftUtil.value(formula, parts, injected).data) || 0, this.digits);
  }

  private get digits(): number {
    // An accuracy of 0 is respected and means whole numbers; only a missing one becomes 1.
    return this.bar.bom?.accuracyLength ?? 1;
  }

  /** @param across what the offset across the bar is worked out for, by default as all others */
  private entry(
    craft: CraftData,
    parts: FormulaParts,
    injected: Injected = {},
    face: Injected = injected,
    across: FormulaParts = parts,
  ): JsonMap {
    // Formulas go into the entry beside their results. Only the surface formula sees face, and
    // only offsetY is worked out for across. The key formulaSurce must be spelled as in FIELDS, or
    // add would drop it.
    const { formulaCode, formulaOffsetX, formulaOffsetY, formulaReverse, formulaSurface, name, type } = craft;
    return {
      name,
      type,
      formulaCode,
      code: CraftUtil.value(formulaCode, parts, injected).data,
      formulaOffsetX,
      offsetX: this.length(formulaOffsetX, parts, injected),
      formulaOffsetY,
      offsetY: this.length(formulaOffsetY, across, injected),
      formulaReverse,
      reverse: CraftUtil.value(formulaReverse, parts, injected).data,
      formulaSurce: formulaSurface,
      machiningSurface: CraftUtil.value(formulaSurface, parts, face).data,
    };
  }

  /** For the hardware that is mounted on a bar of a sash. */
  private addHardware(craft: CraftData, list: List): void {
    const { bar } = this;
    if (!isPart(bar, PartCode.SECTION_FAN)) return;
    // Hardware without a discern mark gets no machining. The filter also ensures the profile that
    // profile! relies on below.
    const metals = bar.bindingMetals.filter(({ profile }) => (profile as { discern?: string } | null)?.discern);
    // Angles above 0 up to π give metalReverse 1, others 2. A bar at angle 0 or without an edge
    // therefore gets 2, one at π/2 gets 1.
    const angle = bar.edge?.angle ?? 0;
    const entries = metals.map((metal) => ({
      ...this.entry(craft, [bar, metal], {}, { jgfx: metal.orient === 1 ? C : A }),
      category: list === 'drills' ? HOLE : SLOT,
      metalReverse: angle > 0 && angle <= Math.PI ? 1 : 2,
      metalRotation: metal.rotation,
    }));
    for (const entry of entries) this.add(list, entry);
    if (list === 'chalks') this.record.isChalk = true; // the saw asks for the lists below, also for empty ones
    const prefix = list === 'drills' ? 'trompil' : 'chalk';
    const heights = metals.map(({ layout }) => MathUtil.float(layout.offsetFanBottom, this.digits));
    // The three lists follow the order of metals, so the same place in each belongs to the same
    // piece of hardware.
    this.record[`${prefix}MetalIDs`] = metals.map(({ profile }) => profile!.id).join();
    this.record[`${prefix}OffsetBottoms`] = entries.map((entry) => (entry as JsonMap).offsetX).join();
    this.record[`${prefix}OffsetFanBottoms`] = heights.join();
  }

  /** Where mullions end square on the bar. */
  private addJoints(craft: CraftData, list: List): void {
    const { bar } = this;
    for (const other of PartUtil.retrieveLappingSections(bar)) {
      // A mullion has two ends; this is the one that rests on the bar.
      const lap = other.lapA?.part === bar ? other.lapA : other.lapB;
      const { edge, layout, profile } = other;
      if (!isPart(other, PartCode.SECTION_STICK) || !profile || !edge || lap?.type !== LapTypeStick.DIRECT_T) continue;
      // Side and mirroring cancel out or add up: side 1 with scale 1 gives 1, side 1 with scale -1
      // gives 2.
      const laprev = sideOf(bar.edge!, edge.lineCenter) * layout.meshScaleY === 1 ? 1 : 2;
      // The surface formula gets the face but not laprev, and the offset across is worked out for
      // the bar alone.
      const entry = this.entry(craft, [bar, other], { laprev }, { jgfx: B }, bar);
      this.add(list, { ...entry, lapSection: profile.number, lapSectionRotate: laprev });
    }
  }

  /** The ends of a mullion. A bar has one such record. */
  private addTenon({ formulaCode, formulaReverse, formulaSurface }: CraftData): void {
    const { bar, record } = this;
    if (record.isTenon) return;
    const ends = [bar.lapA?.part ?? null, bar.lapB?.part ?? null] as const;
    // A missing neighbour counts as not mirrored and gives 1.
    const [reverseA, reverseB] = ends.map((part) => (part?.layout.meshScaleY === -1 ? 2 : 1));
    // Ends without a number vanish through the empty list, and the Set below names a number once
    // if both ends meet the same profile.
    const numbers = ends.flatMap((part) => (isPart(part, PartUtil.SECTIONS) && part.profile?.number) || []);
    record.isTenon = true;
    record.tenon = {
      formulaCode,
      module: CraftUtil.value(formulaCode, ends).data,
      formulaReverse,
      reverse: CraftUtil.value(formulaReverse, bar).data,
      reverseA,
      reverseB,
      lapSection: [...new Set(numbers)].join(),
      formulaSurce: formulaSurface,
      machiningSurface: CraftUtil.value(formulaSurface, bar).data,
    };
  }

  private addLeafTenons(craft: CraftData): void {
    const { bar, record } = this;
    const { formulaLengthX } = craft;
    // Set before the search, so it holds even if no transfer bar is found.
    record.isTenon = true;
    for (const transfer of MachiningExporter.findInsideTransferSections(bar)) {
      const isAlong = MathUtil.equal(bar.edge!.angle, transfer.edge!.angle, 2);
      // Mirroring counts the other way when the two edges don't run in the same direction: scale 1
      // on opposed edges gives -1, hence laprev 2 and face B.
      const along = bar.layout.meshScaleX * (isAlong ? 1 : -1);
      const laprev = along === 1 ? 1 : 2;
      const entry = this.entry(craft, [bar, transfer], { laprev }, { laprev, jgfx: along === 1 ? D : B });
      const lengthX = this.length(formulaLengthX, [bar, transfer], { laprev });
      // Goes past add, which would drop the length fields as FIELDS doesn't list them. The reverse
      // is worked out again for the bar alone and replaces that of the entry.
      record.tenons.push({
        ...entry,
        reverse: CraftUtil.value(craft.formulaReverse, bar).data,
        formulaLengthX,
        lengthX,
      });
    }
  }

  /** The transfer frames that meet a bar, one bar for each leaf. */
  static findInsideTransferSections(bar: PartSectionData): PartSectionTransferData[] {
    const { edge } = bar;
    if (!edge) return [];
    const pieces = edge.children?.toArray() ?? [];
    const onEdge = ({ parts }: EdgeData): PartSectionTransferData[] =>
      parts.filter((part) => isPart(part, PartCode.SECTION_TRANSFER));
    const isOuter = isPart(bar, PartCode.SECTION_FRAME, PartCode.SECTION_FRAME_ACCESS);
    // A frame bar is also searched along its whole edge, unless a piece of it borders a SUB area;
    // other bars are searched by pieces only.
    const isWhole = isOuter && !pieces.some(({ area }) => area?.code === AreaCode.SUB);
    const found = [...(isWhole ? onEdge(edge) : []), ...pieces.flatMap(onEdge)];
    const leaves = new Set<unknown>();
    // Keeps the first bar found for a leaf, with those on the whole edge coming first. Set.add
    // returns the set, which counts as true and lets the bar pass.
    return found.filter(({ leaf }) => !leaves.has(leaf) && leaves.add(leaf));
  }
}
