/*
 * Builds a design as a tree of three.js nodes and fills in shapes as drawings and hardware models
 * arrive. The constructor walks the parts from the outside in, sorts the nodes into shared lists
 * and collects missing drawings in `sections`. `complete` then loads what is lacking, builds the
 * bars that were left empty, measures the whole and describes how the sashes open. A frame has to
 * be noted before its children are built, because `frameInfos` decides whether they follow a bend.
 * Once `free` has run, whatever arrives late is dropped.
 */
import { Box3, Matrix4, type Mesh, type Object3D, Vector3 } from 'three';
import { LeafType } from '@edit/codes/LeafType';
import { PartCode } from '@edit/codes/PartCode';
import { UIDUtil } from '@edit/framework/utils/UIDUtil';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Matrix4Helper } from '@edit/geometry/space/Matrix4Helper';
import type { Vector3Like } from '@edit/geometry/space/Vector3';
import { balconyWalls } from '../geometry/balconyOutline';
import { BarUtil } from '../geometry/BarUtil';
import { BentFrame } from '../geometry/BentFrame';
import { assign } from '@edit/framework/records/assign';
import { D3Util } from '../geometry/D3Util';
import { type DesignModel, listOf, type ModelPart, type ModelWall, type PartLayout } from '../geometry/ModelPart';
import { type OpeningDescription, OpeningUtil, SashMovement } from '../geometry/OpeningUtil';
import { SweepUtil } from '../geometry/SweepUtil';
import type { SectionRequest } from '../SectionRequest';
import { D3ArcYFillMesh } from './D3ArcYFillMesh';
import { D3ArcYGlassMesh } from './D3ArcYGlassMesh';
import { D3ArcYProfileMesh } from './D3ArcYProfileMesh';
import { D3ArcZProfileMesh } from './D3ArcZProfileMesh';
import { D3Container, placeNode } from './D3Container';
import { D3FillMesh } from './D3FillMesh';
import { D3GlassMesh } from './D3GlassMesh';
import { D3LineProfileMesh } from './D3LineProfileMesh';
import type { D3Mesh } from './D3Mesh';
import { D3MetalNode, HANDLE } from './D3MetalNode';
import { D3ProfileMesh } from './D3ProfileMesh';
import { D3WallMesh } from './D3WallMesh';
import { matrixWithin, widen } from './measure';

/** What is known of a frame. */
export interface FrameInfo {
  readonly frameID: string;
  readonly main: boolean;
  /** Set when the frame is bent in plan. */
  readonly bent: BentFrame | null;
  /** Where it stands, and the size of its sheet. */
  readonly layout: PartLayout;
  readonly length: number;
  readonly height: number;
  /** Bars of its left side: they tell how deep it is. */
  readonly sideBars: D3ProfileMesh[];
}

/**
 * Code of walls that hang directly on the model; `calcBoundBox` leaves out children that carry it.
 */
const WALL = 'wall';
/** The place of a frame's left side. */
const LEFT_SIDE = 'K_0';
const { GAUZE, GLASS, SECTION_SILL, YARN } = PartCode;
/**
 * Parts with these codes become nodes that hold further parts. A code that is in none of the three
 * sets is built as bars.
 */
const CONTAINERS: ReadonlySet<string> = new Set([
  PartCode.CORNER,
  PartCode.FAN,
  PartCode.FRAME,
  PartCode.LEAF,
  PartCode.STICK,
  PartCode.STICK_FAN,
  PartCode.TRANSFER,
]);
const FILLS: ReadonlySet<string> = new Set([GLASS, YARN, GAUZE]);
const METALS: ReadonlySet<string> = new Set([PartCode.METAL_FRAME, PartCode.METAL_FAN]);
/** Handles that rock while their sashes open in stages. */
const ROCKING_HANDLES: ReadonlySet<string> = new Set(['15380', '15377']);

/**
 * The design in 3D, built from its calculated model: X along the width, Y through the wall, Z upwards, in mm. Profiles and
 * hardware whose drawings and models aren't at hand follow when they have come: `ready` tells when it is whole.
 */
export class D3ProjectModel extends D3Container {
  /** Bars and panes. */
  readonly meshs: D3Mesh[] = [];
  readonly profiles: D3ProfileMesh[] = [];
  readonly metals: D3MetalNode[] = [];
  readonly windowSills: D3ProfileMesh[] = [];
  readonly frameInfos = new Map<string, FrameInfo>();
  /**
   * The last frame marked as main, or the first frame when none is marked.
   */
  mainFrameInfo: FrameInfo | null = null;
  /** Nodes that move, by the names that `animation` has for them. */
  readonly fanContents = new Map<string, Object3D>();
  animation: OpeningDescription = { leafs: [] };
  /** What the whole covers; empty until it is whole. */
  readonly bounds = new Box3();
  // How far a published model is moved, so that it stands in the middle on the ground.
  registX = 0;
  registY = 0;
  registZ = 0;
  /** Puts a main frame that is bent in plan onto the middle of its bars. */
  sectionOffsetY = 0;
  sillOffsetY = 0;
  /** A `SashMovement`: that of the last sash that opens. */
  tmpType: number = SashMovement.NONE;
  readonly ready: Promise<void>;
  /**
   * False once `free` has run, whether or not the model was ever drawn. Code that continues after
   * a load has to check it before it touches the nodes.
   */
  private onVisible = true;
  /**
   * Drawings still to be loaded, keyed by quality and profile id, so that bars of the same profile
   * ask only once.
   */
  private readonly sections = new Map<string, SectionRequest>();
  private readonly activeLeafs: { leaf: ModelPart; frameID: string }[] = [];
  private readonly walls: D3WallMesh[] = [];

  /** @param registParts ids of the frames and posts that tell where the middle is */
  constructor(
    readonly data: DesignModel,
    private readonly registParts: ReadonlySet<string>,
    private readonly needSill = false,
  ) {
    super();
    this.name = 'd3Project';
    for (const part of listOf(data.parts)) this.createPart(part, this);
    for (const wall of [...(data.walls ?? []), ...(data.rigupWalls ?? [])]) this.createWall(wall, this);
    // `complete` awaits at least `fetchMetals`, even when nothing is missing. Right after
    // construction, `bounds` and `animation` are therefore still empty.
    this.ready = this.complete();
  }

  // Extents in mm.
  get length(): number {
    // An empty `Box3` runs from plus to minus infinity, so subtracting its ends would give minus
    // infinity instead of 0.
    return this.bounds.isEmpty() ? 0 : this.bounds.max.x - this.bounds.min.x;
  }

  get width(): number {
    return this.bounds.isEmpty() ? 0 : this.bounds.max.y - this.bounds.min.y;
  }

  get height(): number {
    return this.bounds.isEmpty() ? 0 : this.bounds.max.z - this.bounds.min.z;
  }

  // --- parts ---

  private createPart(part: ModelPart, parent: D3Container): void {
    const { code } = part;
    if (CONTAINERS.has(code)) this.createContainer(part, parent);
    else if (FILLS.has(code)) this.createFill(part, parent);
    else if (METALS.has(code)) this.createMetal(part, parent);
    else if (code !== SECTION_SILL || this.needSill) this.createBars(part, parent);
  }

  private createContainer(part: ModelPart, parent: D3Container): void {
    const { code, id, layout = {}, parts, type } = part;
    const container = new D3Container();
    container.uid = id;
    container.code = code;
    // A frame passes its own id down and a corner clears it, so parts in a corner find no bend to
    // follow. Other containers hand on the id of their parent.
    container.frameID = code === PartCode.FRAME ? id : code === PartCode.CORNER ? '' : parent.frameID;
    // Has to come before the loop over the children, which look up the bend and the side bars of
    // this frame.
    if (code === PartCode.FRAME) this.noteFrame(part);
    if (code === PartCode.FAN) this.fanContents.set(id, container);
    if (code === PartCode.LEAF && type === LeafType.ACTIVE)
      this.activeLeafs.push({ leaf: part, frameID: container.frameID });
    placeNode(container, layout);
    parent.add(container);
    for (const child of listOf(parts)) this.createPart(child, container);
  }

  private noteFrame({ arcInfo, contour, id, layout = {}, main = false }: ModelPart): void {
    const { length = 0, height = 0 } = contour ?? {};
    const bent = arcInfo ? new BentFrame(arcInfo, length) : null;
    const info: FrameInfo = { frameID: id, main, bent, layout, length, height, sideBars: [] };
    this.frameInfos.set(id, info);
    if (main || !this.mainFrameInfo) this.mainFrameInfo = info; // a line of an order may lack the main frame
  }

  private bentFrameOf({ frameID }: D3Container): BentFrame | null {
    return this.frameInfos.get(frameID)?.bent ?? null;
  }

  private createBars(part: ModelPart, parent: D3Container): void {
    const { code, id, lapA, lapB, layout = {}, number = '', position = '' } = part;
    const bent = this.bentFrameOf(parent);
    // Cuts and bend along the arc, shared by all members of the part; undefined in a straight
    // frame, where `createBar` takes the plain cuts.
    const follow = bent?.follow(layout, BarUtil.cutsOf(part));
    for (const { isMirrored, matrix, profile } of BarUtil.membersOf(part)) {
      const bar = this.createBar(layout, follow, part);
      bar.uid = id;
      bar.code = code;
      bar.number = number;
      bar.pos = position;
      bar.color = profile.color ?? '';
      bar.sectionID = profile.id ?? '';
      bar.lapA = lapA?.type ?? '';
      bar.lapB = lapB?.type ?? '';
      // Kept apart from the node's own matrix, because the node of a bent bar is never placed.
      // `calcSectionY` needs this matrix for both kinds.
      bar.localMatrix = BarUtil.layoutMatrix(layout);
      bar.ry = MathUtil.angleToRadian(layout.rotationY ?? 0);
      bar.sectionMatrix = matrix;
      bar.sectionReverse = isMirrored;
      bar.mat = this.logics.d3MatProfile.getMaterial(profile.material?.id ?? '', bar.color);
      parent.add(bar);
      if (!this.logics.d3Section.getSection(bar.sectionID, this.config.sectionQuality)) this.request(profile);
      // A sill stays out of `profiles` and `meshs`, so `complete` doesn't build it with the other
      // bars. Its shape waits for `calcBoundBox`, which first has to find out how far to shift it.
      if (code === SECTION_SILL) {
        bar.visible = false;
        this.windowSills.push(bar);
        continue;
      }
      // Leaves the bar empty when its drawing isn't at hand; `complete` tries again for bars that
      // are not `isCreated`.
      this.createSection(bar);
      this.profiles.push(bar);
      this.meshs.push(bar);
      const isFrame = code === PartCode.SECTION_FRAME || code === PartCode.SECTION_FRAME_ACCESS;
      if (isFrame && position === LEFT_SIDE) this.frameInfos.get(parent.frameID)?.sideBars.push(bar);
    }
  }

  private createBar(
    layout: PartLayout,
    follow: ReturnType<BentFrame['follow']> | undefined,
    part: ModelPart,
  ): D3ProfileMesh {
    const { arcHeight = 0, isArc, length = 0 } = layout;
    // Returned without `placeNode`: the bend already carries the place, and placing the node too
    // would move the bar twice.
    if (follow) return new D3ArcYProfileMesh(length, follow.cuts, follow.bend);
    const cuts = BarUtil.cutsOf(part);
    const bar = isArc ? new D3ArcZProfileMesh(arcHeight, length, cuts) : new D3LineProfileMesh(length, cuts);
    placeNode(bar, layout);
    return bar;
  }

  /** Both qualities are loaded at once, so that changing it later needs no load. */
  private request({ id = '', source, source_low }: { id?: string; source?: string; source_low?: string }): void {
    // The quality in the key keeps both drawings of a profile apart: id 7 gives "high 7" and "low
    // 7". A second bar with id 7 overwrites the same two entries.
    if (source) this.sections.set(`high ${id}`, { id, type: 'high', url: source });
    if (source_low) this.sections.set(`low ${id}`, { id, type: 'low', url: source_low });
  }

  private createSection(bar: D3ProfileMesh): void {
    const { sectionInside, sectionQuality } = this.config;
    const section = this.logics.d3Section.getSection(bar.sectionID, sectionQuality);
    if (section) bar.create(section, sectionQuality, sectionInside);
  }

  private createFill({ code, id, layout = {}, profile, technics }: ModelPart, parent: D3Container): void {
    const { length = 0, width = 0, height = 0 } = layout;
    const outline = D3Util.filterVertex(layout.point ?? [], 1);
    // Fewer than three corners enclose no area, so such a part gets no node at all.
    if (outline.length < 3) return;
    const { d3MatGauze, d3MatGlass, d3MatTechnics, d3MatYarn } = this.logics;
    const isGlass = code === GLASS;
    const store = isGlass ? d3MatGlass : code === YARN ? d3MatYarn : d3MatGauze;
    const bent = this.bentFrameOf(parent);
    const Pane = bent ? (isGlass ? D3ArcYGlassMesh : D3ArcYFillMesh) : isGlass ? D3GlassMesh : D3FillMesh;
    const pane = new Pane(length, width, height);
    pane.uid = id;
    pane.code = code;
    // Has to be set before `create`, which takes the surface from it.
    pane.mat = store.getMaterial(profile?.id ?? '');
    pane.visible = pane.mat !== null; // mesh without a picture would be a white board
    if (!pane.mat) void this.dressLater(pane, profile?.id ?? '');
    // Also before `create`, because a glass pane lays its pattern over itself there.
    if (technics && (pane instanceof D3GlassMesh || pane instanceof D3ArcYGlassMesh))
      pane.technicsMat = d3MatTechnics.getMaterial(technics.id ?? '');
    if (bent && pane instanceof D3ArcYFillMesh) {
      // The pane is split into equal upright strips, each turned by `step` against the one before.
      // If 1200 mm were split into 8 strips, each would cover 150 mm of the bend. The place of the
      // pane goes into the triangles through `bent.place`, so the node itself isn't placed.
      const count = SweepUtil.countSteps(length);
      const step = new Matrix4();
      bent.turn(step, length / count, layout.z);
      pane.create(D3Util.segmentPolygon(outline, length, height, count), bent.place(layout), step);
    } else if (pane instanceof D3FillMesh) {
      placeNode(pane, layout);
      pane.create(outline);
    }
    parent.add(pane);
    this.meshs.push(pane);
  }

  /** Mesh shows when its picture has come after all. Nothing waits for it. */
  private async dressLater(pane: D3Mesh, id: string): Promise<void> {
    const { config, logics } = this;
    await logics.d3MatGauze.load(id);
    const mat = this.onVisible ? logics.d3MatGauze.getMaterial(id) : null;
    if (!mat?.standardMat) return;
    // The material is set by hand because `create` has already run without `mat` and won't run
    // again.
    assign(pane, { mat, material: mat.standardMat, visible: true });
    config.threed.redraw();
  }

  private createMetal({ code, id, layout = {}, profile }: ModelPart, parent: D3Container): void {
    // Without a source there is nothing to load, so no node is made. With one, the node is added
    // even if its model is missing, and `fetchMetals` can fill it later.
    if (!profile?.source) return;
    const node = new D3MetalNode();
    node.uid = id;
    node.code = code;
    node.source = profile.source;
    const bent = this.bentFrameOf(parent);
    if (bent) node.applyMatrix4(new Matrix4().fromArray(bent.place(layout, ['X', 'Y', 'Z']).elements));
    else placeNode(node, layout);
    parent.add(node);
    this.metals.push(node);
    const model = this.logics.d3Metal.getMetal(profile.source);
    if (model) this.fillMetal(node);
  }

  private fillMetal(node: D3MetalNode): void {
    node.create(this.logics.d3Metal.getMetal(node.source));
    if (!node.handle) return;
    // Clones keep the name of the loaded mesh, and `fanContents` is keyed by name. Under the old
    // name, the second handle of the same model would replace the first.
    node.handle.name = HANDLE + D3Util.generate('');
    this.fanContents.set(node.handle.name, node.handle);
  }

  private createWall(
    { code, id, layout, material, shape, width }: Omit<ModelWall, 'id'> & { id?: string },
    parent: D3Container,
  ): void {
    const wall = new D3WallMesh(width);
    wall.uid = id ?? UIDUtil.generate();
    wall.code = code;
    wall.mat = this.logics.d3MatWall.getMaterial(material);
    if (layout) placeNode(wall, layout);
    wall.create(shape);
    parent.add(wall);
    this.walls.push(wall);
  }

  // --- once all has come ---

  private async complete(): Promise<void> {
    if (this.sections.size) {
      await this.logics.d3Section.loadSections([...this.sections.values()]);
      // `free` has already disposed of the bars; shapes built after it would not be disposed of by
      // anyone.
      if (!this.onVisible) return;
      for (const bar of this.profiles) if (!bar.isCreated) this.createSection(bar);
    }
    await this.fetchMetals();
    if (!this.onVisible) return;
    this.calcBoundBox();
    // Comes after `fetchMetals`, because a rocking handle can only be found on a node whose model
    // has arrived.
    this.createAnimation();
  }

  /** Loads the models of hardware that has none yet. @returns false when no answer has come about some of it */
  async fetchMetals(): Promise<boolean> {
    // Nodes that have their model are left out, since `create` adds copies to what is there and
    // would double the hardware.
    const missing = this.metals.filter(({ data }) => !data);
    if (!missing.length) return true;
    // Each model is asked for once, however many nodes show it.
    const answered = await this.logics.d3Metal.loadMetals([...new Set(missing.map(({ source }) => source))]);
    if (!this.onVisible) return false;
    for (const node of missing) this.fillMetal(node);
    if (missing.some(({ data }) => data)) this.config.threed.redraw();
    return answered;
  }

  private calcBoundBox(): void {
    const { bounds, mainFrameInfo: main, registParts } = this;
    const children = this.children.filter((child) => (child as D3Container).code !== WALL) as D3Container[];
    // The parts in `registParts` are measured first and copied to `fixed`, before the others widen
    // `bounds`. The middle thus depends on them alone, unless they cover nothing; then the whole
    // counts.
    for (const child of children) if (registParts.has(child.uid)) this.calcParts(child, bounds);
    const fixed = bounds.clone();
    for (const child of children) if (!registParts.has(child.uid)) this.calcParts(child, bounds);

    const box = fixed.isEmpty() ? bounds : fixed;
    if (!box.isEmpty()) {
      // A box from x = 0 to 1800 gives -900, which moves its middle to 0. For z the lowest point
      // counts: a box that starts at 50 gives -50.
      this.registX = -0.5 * (box.max.x + box.min.x);
      this.registY = -0.5 * (box.max.y + box.min.y);
      this.registZ = -box.min.z;
    }
    const depth = main && this.calcSectionY(main);
    // A bent main frame is centred on half its chord instead of its box. Its depth is centred by
    // `sectionOffsetY`, so `registY` goes back to 0. Bars from y = -20 to 60 give an offset of
    // -20.
    if (main?.bent) {
      if (depth) this.sectionOffsetY = -0.5 * (depth.max.y + depth.min.y);
      this.registX = -0.5 * main.bent.arc.chordLength;
      this.registY = 0;
    }
    if (depth) this.sillOffsetY = depth.max.y;
    for (const sill of this.windowSills) {
      // The shift has to be in the matrix before the sill is built, because the sweep reads it. It
      // adds to what is there, so it may run only once per sill.
      Matrix4Helper.appendTranslation(sill.sectionMatrix, 0, this.sillOffsetY, 0);
      this.createSection(sill);
    }
    if (this.config.balconyWall) this.createBalconyWalls();
  }

  /** Panes, sills and walls don't count. */
  private calcParts(node: D3Container, box: Box3): void {
    // `traverse` visits hidden nodes as well, so being invisible doesn't keep a sill out of the
    // box; the test of its code does.
    node.traverse((part) => {
      if (part instanceof D3ProfileMesh && part.code !== SECTION_SILL) widen(box, part, matrixWithin(part, this));
      else if (part instanceof D3MetalNode) for (const mesh of part.meshs) widen(box, mesh, matrixWithin(mesh, this));
    });
  }

  /** What the bars of a frame's left side cover, in the frame's coordinates; null when no drawing of them has come. */
  calcSectionY({ sideBars }: FrameInfo): Box3 | null {
    const box = new Box3();
    for (const { localMatrix, sectionID, sectionMatrix } of sideBars) {
      const section = this.logics.d3Section.getSection(sectionID, this.config.sectionQuality);
      if (!section?.hasSize) continue;
      // The right-hand matrix acts first: the section is put into the plane of the bar's end, and
      // the bar's place in the frame follows.
      const matrix = new Matrix4()
        .fromArray(localMatrix.elements)
        .multiply(new Matrix4().fromArray(sectionMatrix.elements));
      const { maxX, maxY, minX, minY } = section;
      // All four corners are needed because the matrices may turn the section. After a quarter
      // turn, a corner at (60, 0) lies at (0, 60), and the width has become depth.
      for (const x of [minX, maxX])
        for (const y of [minY, maxY]) box.expandByPoint(new Vector3(x, y, 0).applyMatrix4(matrix));
    }
    return box.isEmpty() ? null : box;
  }

  /** A point of a node, in the model's coordinates. */
  toModel(node: Object3D, { x, y, z }: Vector3Like): Vector3Like {
    return new Vector3(x, y, z).applyMatrix4(matrixWithin(node, this));
  }

  /** A bent frame stands on a balcony: its floor and ceiling follow the arc. */
  private createBalconyWalls(): void {
    const thickness = this.config.project.data?.holeThickness ?? 0;
    for (const info of this.frameInfos.values()) {
      const depth = info.bent && this.calcSectionY(info);
      // Only direct children of the model are searched. The walls are hung on the frame's node
      // because `depth` is in the frame's coordinates.
      const holder = this.children.find((child) => (child as D3Container).uid === info.frameID) as
        D3Container | undefined;
      if (!depth || !holder) continue;
      const { min, max } = depth;
      for (const wall of balconyWalls(info.bent!, info, { minX: min.x, minY: min.y, maxY: max.y }, thickness))
        this.createWall(wall, holder);
    }
  }

  private createAnimation(): void {
    const { isWindow } = this.config.yun;
    for (const { leaf, frameID } of this.activeLeafs) {
      const fans = listOf(leaf.parts).filter(({ code }) => code === PartCode.FAN);
      const handle = this.findRockingHandle(fans);
      if (handle) {
        // This describes the whole leaf, so its sashes are not described one by one below.
        this.animation.leafs.push(OpeningUtil.describeRocking(fans, handle.name));
        continue;
      }
      const contents = fans.flatMap((fan) => {
        if (!fan.openMode) return [];
        const bent = this.frameInfos.get(frameID)?.bent ?? null;
        const { animation, movement, openMode } = OpeningUtil.describe(fan, bent, isWindow);
        if (movement) this.tmpType = movement;
        // The id is the key under which `createContainer` put the sash into `fanContents`; the
        // animation finds the node to move by it. A sash without steps is left out.
        return animation.length ? [{ content: fan.id, openMode, animation }] : [];
      });
      if (contents.length) this.animation.leafs.push({ fans: contents });
    }
  }

  /** On a sash that stays shut; the last such handle counts. */
  private findRockingHandle(fans: readonly ModelPart[]): Mesh | null {
    const sources = fans
      .filter(({ openMode }) => !openMode)
      .flatMap(({ parts }) => listOf(parts))
      .filter(({ code, profile }) => code === PartCode.METAL_FAN && ROCKING_HANDLES.has(profile?.source ?? ''))
      .map(({ profile }) => profile!.source);
    const nodes = sources.map((source) => this.metals.find((node) => node.source === source && node.handle));
    // Entries are undefined where no model with a handle has come, so the search from the end
    // passes over them.
    return nodes.findLast((node) => node)?.handle ?? null;
  }

  /** Lets go of everything. What is still being loaded is dropped when it comes. */
  override free(): void {
    // Set first, so that loads still under way find it false when they return.
    this.onVisible = false;
    // The bars in `profiles` are also in `meshs` and need no list of their own here; sills and
    // walls are in neither.
    for (const part of [...this.meshs, ...this.windowSills, ...this.walls, ...this.metals]) part.free();
    this.fanContents.clear();
    this.frameInfos.clear();
    this.mainFrameInfo = null;
    this.removeFromParent();
  }
}
