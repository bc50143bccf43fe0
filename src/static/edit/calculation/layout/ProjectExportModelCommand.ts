/*
 * Turns the modules of a project into a tree of plain JSON entries and stores it, with the plan's
 * outline, as the project's model. Containers such as frames, leaves and sashes write their
 * children through exportPart or exportPieces, which pick a writer by the part's code; bars, fills
 * and metal parts end the recursion and add their profile, joints and colours. Entries start in
 * export_comman, and a null from there or from a writer drops the part together with what it
 * holds. Two collections fill up as side effects of the walk: withoutFills for the notice on the
 * model, and the list of still bars that a frame hands down to its sashes. Both may be read only
 * once the walk below them has finished.
 */
import type { ColorData } from '@edit/catalog/materials/ColorData';
import type { MaterialData } from '@edit/catalog/materials/MaterialData';
import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import type { BomData } from '@edit/catalog/products/BomData';
import { childrenOf, isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { ValidateStateConsts } from '@edit/codes/ValidateStateConsts';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import type { PartSectionCornerData } from '@edit/document/corners/PartSectionCornerData';
import type { PartFillData } from '@edit/document/fills/PartFillData';
import type { PartGauzeData } from '@edit/document/fills/PartGauzeData';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartYarnData } from '@edit/document/fills/PartYarnData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import type { LayoutData } from '@edit/document/graph/LayoutData';
import type { PartMetalFanData } from '@edit/document/hardware/PartMetalFanData';
import type { PartMetalFrameData } from '@edit/document/hardware/PartMetalFrameData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { PartTransferData } from '@edit/document/leaves/PartTransferData';
import type { PartStickData } from '@edit/document/mullions/PartStickData';
import type { PartData } from '@edit/document/parts/PartData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { SectionUtil } from '@edit/document/parts/SectionUtil';
import { OpenPlan } from '@edit/document/plan/OpenPlan';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { withCoords } from '@edit/document/plan/withCoords';
import { RailUtil } from '@edit/document/rails/RailUtil';
import { SapwoodUtil } from '@edit/document/profiles/SapwoodUtil';
import type { PartStickFanData } from '@edit/document/sashBars/PartStickFanData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { NoticeData } from '@edit/framework/messages/NoticeData';
import type { JsonMap } from '@edit/framework/records/VO';
import { UIDUtil } from '@edit/framework/utils/UIDUtil';
import { MathUtil } from '@edit/geometry/MathUtil';
import { AnimationUtil } from './AnimationUtil';

/** What the 3D preview builds its meshes from. */
export interface CalculatedModel {
  /**
   * Generated anew at each export, so two models of the same unchanged plan still differ in it.
   */
  id: string;
  length: number;
  height: number;
  /** Closed outlines of the plan. */
  outline: readonly object[][];
  /**
   * Entries of the frames and corners in the order of the project's modules; deeper parts sit in
   * the `parts` of their container.
   */
  parts: JsonMap[];
  /** Some series leave fills out of their cut lists; `bomTips` says which. */
  isFillNoBudget: boolean;
  /**
   * Set exactly when isFillNoBudget is true.
   */
  bomTips?: string;
}

/** How a member of a combined profile is written. */
type Member = JsonMap & { color?: unknown; material?: object };

/**
 * Layout fields that layoutOf copies and rounds. A further numeric field reaches the preview only
 * if it is listed here or set in layoutOf by hand. The `as const` keeps the names literal, so that
 * indexing a layout with them is type-checked.
 */
const NUMBERS = [
  ...(['x', 'y', 'z', 'length', 'width', 'height', 'rotationX', 'rotationY', 'rotationZ'] as const),
  ...(['meshRotation', 'meshScaleX', 'meshScaleY', 'arcHeight'] as const),
] as const;

/** Value of a series' `isFillBudget` that leaves all fills out. */
const NO_FILLS = 1;
/** Colour of profiles that bring their own. */
const OWN_COLOR = 'd';

/** The place of a sash's lower side. */
const LOWER = 'S_3';

/**
 * Null means that the part gets no entry; present() then drops it from the list.
 */
type Exporter<T extends PartData = PartData> = (part: T) => JsonMap | null;

/** Makes the model that the 3D preview shows, from the layout of the last calculation. */
export class ProjectExportModelCommand extends DWCommand {
  /** What a part becomes by its kind; any other bar is a section, and the rest isn't shown. */
  private readonly exporters: Readonly<Record<string, Exporter<never>>> = {
    [PartCode.STICK]: (stick: PartStickData) => this.export_stick(stick),
    [PartCode.TRANSFER]: (transfer: PartTransferData) => this.export_transfer(transfer),
    [PartCode.STICK_FAN]: (stick: PartStickFanData) => this.export_stickFan(stick),
    [PartCode.SECTION_CORNER]: (section: PartSectionCornerData) => this.export_section_corner(section),
    [PartCode.GLASS]: (glass: PartGlassData) => this.export_glass(glass),
    [PartCode.YARN]: (yarn: PartYarnData) => this.export_yarn(yarn),
    [PartCode.GAUZE]: (gauze: PartGauzeData) => this.export_gauze(gauze),
    [PartCode.METAL_FRAME]: (metal: PartMetalFrameData) => this.export_metal_frame(metal),
    [PartCode.METAL_FAN]: (metal: PartMetalFanData) => this.export_metal_fan(metal),
  };
  /** Series in the plan that leave fills out of their cut lists. */
  private readonly withoutFills = new Map<string, BomData>();

  constructor(readonly project: ProjectData) {
    super({ revokable: false });
  }

  override processExecute(): void {
    const { project } = this;
    // The model has to be built inside these callbacks: layoutOf copies the numbers of each layout
    // at that moment, and they are meant to be those of the 'a3d' coordinates.
    project.model = OpenPlan.within(project, () => withCoords(project, 'a3d', () => this.createModel()));
    this.logics.project.invalidateModel(false);
  }

  private createModel(): CalculatedModel {
    const { withoutFills, project } = this;
    // The map outlives a single run, so without this a second run would still name series that the
    // plan no longer uses.
    withoutFills.clear();
    const { length, height, points: outline } = project.contour;
    // Writing the parts also fills withoutFills by way of export_leaf, so this must come before
    // the size is tested below.
    const parts = present(project.ownModules, (module) => {
      // Free corners are left out, and so are frames whose validation failed; neither stops the
      // rest of the plan from being shown.
      if (isPart(module, PartCode.CORNER)) return module.isFree ? null : this.export_corner(module);
      const failed = module.passValidate === ValidateStateConsts.FAILED;
      return failed ? null : this.export_frame(module);
    });
    const model = { id: UIDUtil.generate(), length, height, outline, parts };
    if (!withoutFills.size) return { ...model, isFillNoBudget: false };
    // Ids are strings, so they are compared as numbers: series 9 comes before series 10, which a
    // plain text sort would swap.
    const series = [...withoutFills.values()].sort((a, b) => Number(a.id) - Number(b.id));
    const names = series.map(({ label }) => `“${label}”`).join('，');
    const bomTips = `名称为：${names}的系列未开启玻纱CAD算料，模型显示可能不完整！`;
    return { ...model, isFillNoBudget: true, bomTips };
  }

  /** What all entries have. A hidden part has none, nor has anything below it. */
  export_comman(part: PartData): JsonMap | null {
    // The spread makes a new object, so callers may add or delete top-level keys without touching
    // the part's own JSON. The layout comes last in order to replace one that toJSONObject may
    // have written.
    return part.layout.visible ? { ...part.toJSONObject(), layout: layoutOf(part.layout) } : null;
  }

  /**
   * A leaf is wrapped in a one-element list so that present() can drop it when it is hidden; other
   * children may yield several pieces. The `still` list is passed down empty and filled by
   * export_fan during the flatMap, which is why it is spread only in the return.
   */
  export_frame(frame: PartFrameData): JsonMap | null {
    const entry = this.export_comman(frame);
    if (!entry) return null;
    // Sash bars that stay behind when their sash opens come first.
    const still: JsonMap[] = [];
    const parts = frame.children.flatMap((child): JsonMap[] =>
      isPart(child, PartCode.LEAF)
        ? present([child], (leaf) => this.export_leaf(leaf, still))
        : this.exportPieces(child),
    );
    const contour = frame.area && AreaUtil.calculateContour(frame.area);
    return { ...entry, parts: [...still, ...parts], main: frame.main, arcInfo: frame.arcInfo, contour };
  }

  /** @param still takes the bars that belong to the frame */
  export_leaf(leaf: PartLeafData, still: JsonMap[]): JsonMap | null {
    const { bom } = leaf;
    // Noted before the leaf's visibility is looked at, so a hidden leaf of such a series counts
    // too. Keyed by id, a series used by several leaves is named once.
    if (bom?.isFillBudget === NO_FILLS) this.withoutFills.set(bom.id, bom);
    // Kept as a function so that withParts can skip it: for a hidden leaf no sash is visited and
    // no bar lands in `still`.
    const parts = (): JsonMap[] =>
      present(leaf.children, (child) =>
        isPart(child, PartCode.FAN) ? this.export_fan(child, still) : this.exportPart(child),
      );
    return this.withParts(leaf, parts);
  }

  /**
   * Sorts the children's entries into those that move with the sash, which stay in its parts, and
   * those that are pushed to `still` and end up in the frame's parts. Nothing is pushed for a
   * hidden sash, because its children are not visited.
   */
  export_fan(fan: PartFanData, still: JsonMap[]): JsonMap | null {
    const animation = AnimationUtil.retrieveAnimation(fan);
    const entry = this.withParts(fan, () =>
      (fan.children ?? []).flatMap((child) => {
        const pieces = this.exportPieces(child);
        // Only bars of the kind CODE_SECTION_FAN can stay behind, and only without moveFollow. The
        // test looks at the child, not at its pieces, so the pieces of a divided bar go the same
        // way together.
        const moves = !isPart(child, PartUtil.CODE_SECTION_FAN) || child.moveFollow;
        if (!moves) still.push(...pieces);
        return moves ? pieces : [];
      }),
    );
    if (!entry) return null;
    const parts = [...(entry.parts as JsonMap[]), ...this.exportRails(fan)];
    return { ...entry, parts, openMode: fan.actionMode, ...(animation && { animation }) };
  }

  /** Rails between the panes of a sash are no parts. They look like its lower bar, and end where its lower bead does. */
  private exportRails(fan: PartFanData): JsonMap[] {
    // Each rail is a copy of the lower bar's entry with its own id, place and ends. There are none
    // if the lower bar is missing or hidden, or if the sash has no fill to measure from.
    const { strutRails } = fan;
    const lower = (code: 'section_fan' | 'section_batten') =>
      childrenOf(fan, code).find(({ layout, position }) => position === LOWER && layout.length > 0);
    const bar = lower(PartCode.SECTION_FAN);
    const bead = lower(PartCode.SECTION_BATTEN);
    const entry = bar && this.export_section(bar);
    const pane = PartUtil.retrieveFillInFan(fan)?.layout;
    if (!entry || !strutRails?.length || !pane) return [];
    // How far the bead, or without a bead the pane, lies above the bar's own z. It serves as the
    // height of the rail and, without a bead, as the inset at both ends.
    const face = bead ? bead.layout.z - bar.layout.z : pane.z - bar.layout.z;
    // The lower bar runs towards smaller x, so its start moves in by subtracting. With a face of
    // 50, a bar at x 400 with length 800 gives a rail at x 350 with length 700.
    const { x, length } = bead?.layout ?? { x: bar.layout.x - face, length: bar.layout.length - 2 * face };
    return strutRails.map(({ index }) => {
      // Half the face is taken off to centre the rail on its dividing height. For a pane at z 60
      // with height 1000, a share of 0.4 and a face of 50, z is 60 + 400 - 25 = 435.
      const z = round(pane.z + pane.height * RailUtil.shareBelow(fan, index) - face / 2);
      const layout = { ...(entry.layout as JsonMap), x: round(x), z, length: round(length) };
      // These replace the joints copied from the lower bar, whose cuts belong to the sash's
      // corners; a rail ends square at 0 and at its length.
      const [lapA, lapB] = [squareEnd(0, 1), squareEnd(length, -1)];
      // The index keeps the ids of several rails apart, and apart from the id of the bar they were
      // copied from.
      return { ...entry, id: `${fan.id} ${index}`, position: '', layout, lapA, lapB };
    });
  }

  export_stick(stick: PartStickData): JsonMap | null {
    return this.withParts(stick, () => present(stick.children, (child) => this.exportPart(child)));
  }

  export_transfer(transfer: PartTransferData): JsonMap | null {
    return this.withParts(transfer, () => present(transfer.children, (child) => this.exportPart(child)));
  }

  export_corner(corner: PartCornerData): JsonMap | null {
    return this.withParts(corner, () => present(corner.children, (child) => this.exportPart(child)));
  }

  export_stickFan(stick: PartStickFanData): JsonMap | null {
    return this.withParts(stick, () => (stick.children ?? []).flatMap((child) => this.exportPieces(child)));
  }

  export_section(section: PartSectionData): JsonMap | null {
    return this.withJoints(section, (entry) => paintBar(section, entry));
  }

  export_section_corner(section: PartSectionCornerData): JsonMap | null {
    return this.withJoints(section, (entry) => paintPost(section, entry));
  }

  /**
   * The layers are deleted from the copy made by export_comman, so the glass itself keeps them.
   * Technics are added only where there are some.
   */
  export_glass(glass: PartGlassData): JsonMap | null {
    const entry = this.withProfile(glass);
    const technics = glass.technics?.toPreview();
    if (!entry) return null;
    delete entry.layers;
    return technics ? { ...entry, technics } : entry;
  }

  export_yarn(yarn: PartYarnData): JsonMap | null {
    return this.withProfile(yarn);
  }

  export_gauze(gauze: PartGauzeData): JsonMap | null {
    return this.withProfile(gauze);
  }

  export_metal_frame(metal: PartMetalFrameData): JsonMap | null {
    return this.export_metal(metal);
  }

  export_metal_fan(metal: PartMetalFanData): JsonMap | null {
    return this.export_metal(metal);
  }

  export_metal(metal: PartMetalFrameData): JsonMap | null {
    // Without a profile there is no entry at all, unlike fills, which are still written without
    // one.
    return metal.profile && this.withProfile(metal);
  }

  private exportPart(part: PartData): JsonMap | null {
    // The table holds writers for different part types, hence its `never` parameter; looking one
    // up by the part's own code is what makes the cast hold.
    const write = this.exporters[part.code] as Exporter | undefined;
    if (write) return write(part);
    return isPart(part, PartUtil.SECTIONS) ? this.export_section(part) : null;
  }

  /** Of a divided part, its pieces. */
  private exportPieces(part: PartData): JsonMap[] {
    // The divided part gets no entry of its own, so visibility is decided piece by piece.
    const pieces = SectionUtil.breaked(part) ? childrenOf(part) : [part];
    return present(pieces, (piece) => this.exportPart(piece));
  }

  private withParts(part: PartData, parts: () => JsonMap[]): JsonMap | null {
    const entry = this.export_comman(part);
    // `parts` is called only once the entry exists, which keeps hidden branches from being walked
    // and from having side effects.
    return entry && { ...entry, parts: parts() };
  }

  private withProfile(part: PartFillData | PartMetalFrameData): JsonMap | null {
    const entry = this.export_comman(part);
    const { profile } = part;
    return entry && { ...entry, ...(profile && { profile: profile.toPreview() }) };
  }

  /** A bar with its joints; `paint` colours its profile. */
  private withJoints(section: PartSectionData, paint: (profile: Member) => void): JsonMap | null {
    const entry = this.export_comman(section);
    if (!entry) return null;
    const { profile, lapA, lapB } = section;
    // The preview is attached first and then coloured in place, so `paint` need not return
    // anything. Without a profile it isn't called, which is why the paint functions may assert
    // that there is one.
    if (profile) paint((entry.profile = profile.toPreview()) as Member);
    if (lapA) entry.lapA = lapA.toPreview();
    if (lapB) entry.lapB = lapB.toPreview();
    return entry;
  }
}

/** @param inward 1 at the start of a bar, -1 at its end */
const squareEnd = (z: number, inward: 1 | -1): JsonMap => ({
  cutface: { normal: { x: 0, y: 0, z: inward }, point: { x: 0, y: 0, z } },
});

/** The entries of the parts, without those that have none. */
function present<T extends PartData>(parts: readonly T[] | null, write: (part: T) => JsonMap | null): JsonMap[] {
  return (parts ?? []).map(write).filter((entry) => entry !== null);
}

/**
 * Adding 0 turns a -0 left by the rounding into 0 and changes no other number.
 */
const round = (value: number): number => MathUtil.float(value, 2) + 0;

/**
 * A single point is written bare and several as a list, both under `point`; with no points the key
 * is absent.
 */
function layoutOf(layout: LayoutData): JsonMap {
  const { isArc, points, boundBox } = layout;
  const json: JsonMap = { isArc };
  for (const key of NUMBERS) json[key] = round(layout[key]);
  if (points?.length) json.point = points.length > 1 ? points : points[0];
  if (boundBox) json.boundBox = boundBox.toJSONObject();
  return json;
}

/**
 * A combined profile is painted member by member instead of as a whole. A profile with its own
 * material B gets the letter 'd' and that material directly, since colorOf knows no 'd'.
 */
function paintBar(section: PartSectionData, entry: Member): void {
  const { profile, colors, sapwood, number } = section;
  if (profile!.group) return paintMembers(section, entry);
  const own = profile!.materialBDefaultEnabled;
  const color = own ? OWN_COLOR : SapwoodUtil.retrieveColor(sapwood, profile, number);
  paint(entry, color, own ? profile!.materialBDefault : colorOf(colors, color));
}

/** The edge material says which face each member of a combined profile shows. */
function paintMembers({ profile, sapwood, number, colors }: PartSectionData, entry: Member): void {
  const placement = SapwoodUtil.retrieveProfileData(sapwood, profile, number);
  if (!placement) return;
  const members = (entry.children ?? []) as Member[];
  if (!placement.reverse) {
    // The slice keeps the index within the members at hand when the placement lists more. A child
    // without a colour gets an empty letter and no material.
    placement.children?.slice(0, members.length).forEach(({ color = '' }, i) => {
      const letter = color.toLowerCase();
      paint(members[i]!, letter, colorOf(colors, letter));
    });
    return;
  }
  // On a reversed placement the faces come from the profile's members and are then translated by
  // reverseChildColor. A face with its own default goes in as 'd'; if 'd' comes out, face 'a'
  // takes material A and any other face material B. The preview's children must match
  // profile.members in order and number.
  const { materialADefaultEnabled, materialADefault, materialBDefaultEnabled, materialBDefault } = profile!;
  profile!.members.forEach(({ place }, i) => {
    const face = (place.color ?? '').toLowerCase();
    const own = (face === 'a' && materialADefaultEnabled) || (face === 'b' && materialBDefaultEnabled);
    const letter = ProfileUtil.reverseChildColor(placement.reverse!, own ? OWN_COLOR : face);
    const material = face === 'a' ? materialADefault : materialBDefault;
    paint(members[i]!, letter, letter === OWN_COLOR ? material : colorOf(colors, letter));
  });
}

/**
 * A placement that can't be found raises a notice but doesn't stop the export: faces without a
 * colour fall back to 'a'.
 */
function paintPost(section: PartSectionCornerData, entry: Member): void {
  const { profile, sapwood, colors, bale, layout, number } = section;
  const placement = SapwoodUtil.retrieveProfileData(sapwood, profile, number);
  if (sapwood && !placement) {
    const message = `转角料${bale}的型材已被替换，导致转角料颜色丢失，请修改转角料边材！`;
    ProfileUtil.tip(new NoticeData(section, message, 'info', '导出模型'));
  }
  // Where the run turns outwards, the room sees the half that is outdoors elsewhere.
  const turned: Readonly<Record<string, string>> = layout.meshScaleY < 0 ? { a: 'b', b: 'a' } : {};
  // An empty colour counts as 'a' too, hence `||`. With the run turned outwards, a half marked 'a'
  // is painted with 'b' and the reverse, while other letters such as 'z' stay. The profile as a
  // whole is passed with isHalf false and is never swapped.
  const paintAs = (member: Member, place: { color?: string } | null | undefined, isHalf = true): void => {
    const face = (place?.color || 'a').toLowerCase();
    const letter = (isHalf && turned[face]) || face;
    paint(member, letter, colorOf(colors, letter));
  };
  // With edge material, a combined profile gets its colours through its members alone; without it,
  // both the whole and its members are painted.
  if (!sapwood || !profile!.group) paintAs(entry, placement, false);
  // Faces come from the edge material's placement if there is edge material, otherwise from the
  // profile's own members. The loop runs over the preview's children, so a member without a place
  // is still painted, as 'a'.
  const places = sapwood ? placement?.children : profile!.members.map(({ place }) => place);
  ((entry.children ?? []) as Member[]).forEach((member, i) => paintAs(member, places?.[i]));
}

/**
 * The letter is written even without a material; a material that the preview already carries is
 * then left as it is.
 */
function paint(member: Member, color: string, material: MaterialData | null | undefined): void {
  member.color = color;
  if (material) member.material = material.toPreview();
}

/**
 * Any other letter, such as 'd' or an empty one, has no colour here, nor has a bar without
 * colours.
 */
function colorOf(colors: ColorData | null, letter: string): MaterialData | null {
  return letter === 'a' || letter === 'b' || letter === 'z' ? (colors?.[letter] ?? null) : null;
}
