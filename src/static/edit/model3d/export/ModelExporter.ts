/*
 * Walks a design from frames through leaves to fans and turns bars, panes and walls into
 * triangles, and hardware into placed models, all gathered in a D3ExportProjectSet. createProject
 * starts the walk; each level derives a D3Node from its parent's and hands it down with the bucket
 * to fill. Frames bent in plan are entered in frameInfos before their parts are built, and sweep,
 * createFill and createMetal look them up there by frame id. Walls follow last, as they need the
 * main frame's node and the bent frames found on the way. An exporter serves one design, since
 * frameInfos keeps its entries.
 */
import { PartCode } from '@edit/codes/PartCode';
import { ProfileType } from '@edit/codes/ProfileType';
import { inEditor } from '@edit/framework/registries/inEditor';
import { triangulate } from '@edit/geometry/lib/triangulate';
import { Matrix4 } from '@edit/geometry/space/Matrix4';
import { Matrix4Helper } from '@edit/geometry/space/Matrix4Helper';
import { product } from '@edit/geometry/space/transforms';
import type { D3MatData } from '../D3MatData';
import { balconyWalls, type Depth } from '../geometry/balconyOutline';
import { BarUtil } from '../geometry/BarUtil';
import { BentFrame } from '../geometry/BentFrame';
import { D3Util } from '../geometry/D3Util';
import { type DesignModel, listOf, type ModelPart, type ModelWall } from '../geometry/ModelPart';
import { showsSill } from '../geometry/showsSill';
import { SlabUtil } from '../geometry/SlabUtil';
import { SweepUtil } from '../geometry/SweepUtil';
import type { SectionQuality } from '../SectionRequest';
import type { D3ExportBucket } from './D3ExportBucket';
import { D3ExportBucket as Bucket } from './D3ExportBucket';
import type { D3ExportGeometry } from './D3ExportGeometry';
import {
  D3ExportCornerSet,
  D3ExportFanActiveSet,
  D3ExportFanBrightSet,
  D3ExportFrameSet,
  D3ExportLeafSet,
  D3ExportMetalSet,
  D3ExportProjectSet,
  D3ExportWallSet,
} from './D3ExportProjectSet';
import { D3Node } from './D3Node';
import { Slices } from './Slices';

export interface ExportOptions {
  /** Also accessory profiles that run along others. */
  readonly accessLen: boolean;
  readonly sectionQuality: SectionQuality;
  /**
   * Moves the section of a sill along Y before it is swept.
   */
  readonly sillOffsetY: number;
  /**
   * Goes into both the BentFrame and the depth of its balcony walls, so that the two shift
   * together.
   */
  readonly sectionOffsetY: number;
}

/** A frame that is bent in plan, with what its balcony needs. */
export interface BentFrameInfo {
  readonly bent: BentFrame;
  readonly node: D3Node;
  /**
   * Taken from the frame's contour like the height, and 0 without one.
   */
  readonly length: number;
  readonly height: number;
}

/** Names of vertical mullions begin with it. */
const VERTICAL = 'ST';
const HANDLE = 'hand_';
/** Codes of profile pieces begin with it. */
const BAR = 'section_';

/**
 * Builds a design's triangles for its published model: the same shapes as in the 3D view, sorted by what moves and is
 * named together, in the coordinates of the whole model.
 */
export class ModelExporter extends inEditor(Object) {
  /** Frames that are bent in plan, by id. */
  readonly frameInfos = new Map<string, BentFrameInfo>();
  private readonly slices = new Slices();

  constructor(private readonly options: ExportOptions) {
    super();
  }

  /** @param x offsets that put the model into the middle, on the ground */
  async createProject(model: DesignModel, x: number, y: number, z: number): Promise<D3ExportProjectSet> {
    const project = new D3ExportProjectSet();
    // The nodes below descend from this one, so the offsets reach the whole model without being
    // added anywhere else.
    const root = new D3Node({ x, y, z });
    // Stays the root if no frame is marked as main; with several, the last one counts.
    let mainNode = root;
    for (const part of listOf(model.parts)) {
      const node = new D3Node(part.layout ?? {}, root);
      if (part.code === PartCode.FRAME) {
        if (part.main) mainNode = node;
        await this.createFrame(part, project, node);
      } else if (part.code === PartCode.CORNER && part.parts) {
        const corner = new D3ExportCornerSet();
        project.corners.push(corner);
        // Without a frame id the bars find no bent frame and are swept by their own layout.
        this.createBars(part, corner.main, node);
      }
    }
    // Has to wait for the loop above, which settles mainNode. These walls are told in the main
    // frame's coordinates, rig-up walls by a layout of their own below the root.
    for (const wall of model.walls ?? []) project.walls.push(this.createWall(wall, mainNode));
    for (const wall of model.rigupWalls ?? [])
      project.rigupWalls.push(this.createWall(wall, new D3Node(wall.layout ?? {}, root)));
    // frameInfos is complete only once all frames are built.
    if (this.config.balconyWall)
      for (const [id, info] of this.frameInfos) project.balconyWalls.push(...this.createBalconyWalls(id, info));
    return project;
  }

  private async createFrame(frame: ModelPart, project: D3ExportProjectSet, node: D3Node): Promise<void> {
    // Leaves before the frame is registered, so one without parts gets no balcony walls either.
    if (!frame.parts) return;
    const { arcInfo, contour, id } = frame;
    if (arcInfo) {
      const { length = 0, height = 0 } = contour ?? {};
      const bent = new BentFrame(arcInfo, length, this.options.sectionOffsetY);
      // Must precede the loop over the parts: they look the frame up by id and would be built
      // straight if it weren't there yet.
      this.frameInfos.set(id, { bent, node, length, height });
    }
    const set = new D3ExportFrameSet();
    project.frames.push(set);
    for (const part of listOf(frame.parts)) {
      await this.slices.next();
      // For holders such as mullions and leaves, whose parts lie in their coordinates. Single
      // profiles get the frame's node instead, because sweep applies their layout itself; with
      // this one it would count twice.
      const child = new D3Node(part.layout ?? {}, node);
      if (part.code === PartCode.STICK)
        this.createBars(part, part.number === VERTICAL ? set.stickST : set.stickHT, child, id);
      else if (part.code === PartCode.LEAF) this.createLeaf(part, set, child, id);
      else if (part.code !== PartCode.SECTION_SILL) this.createProfile(part, set.main, node, id);
      else if (showsSill(this.config.showSill, part.number ?? '', part.position ?? ''))
        this.createProfile(part, set.sill, node, id);
    }
  }

  private createLeaf(leaf: ModelPart, frame: D3ExportFrameSet, node: D3Node, frameID: string): void {
    if (!leaf.parts) return;
    const set = new D3ExportLeafSet();
    frame.leafs.push(set);
    for (const part of listOf(leaf.parts)) {
      if (!part.parts) continue;
      const child = new D3Node(part.layout ?? {}, node);
      if (part.code === PartCode.TRANSFER) {
        const bucket = new Bucket();
        set.transfers.push(bucket);
        this.createBars(part, bucket, child, frameID);
      } else if (part.code === PartCode.FAN) {
        // The opening sash keeps the leaf's node, while its shapes are built below with child,
        // which includes the sash's own layout.
        const fan = part.openMode ? new D3ExportFanActiveSet(part, frameID, node) : new D3ExportFanBrightSet();
        if (fan instanceof D3ExportFanActiveSet) set.fanActives.push(fan);
        else set.fanBrights.push(fan);
        this.createFan(part, fan, child, frameID);
      }
    }
  }

  /**
   * Opening sashes fit the parameter too, as they also have main and metals. The node already
   * includes the fan's layout; panes, hardware and profiles add their own to it.
   */
  private createFan(fan: ModelPart, set: D3ExportFanBrightSet, node: D3Node, frameID: string): void {
    for (const part of listOf(fan.parts)) {
      const { code } = part;
      if (code === PartCode.STICK_FAN) this.createBars(part, set.main, new D3Node(part.layout ?? {}, node), frameID);
      else if (code === PartCode.GLASS || code === PartCode.YARN || code === PartCode.GAUZE)
        this.createFill(part, set.main, node, frameID);
      else if (code === PartCode.METAL_FAN) this.createMetal(part, set.metals, node, frameID);
      else this.createProfile(part, set.main, node, frameID);
    }
  }

  /**
   * The node must already include the holder's layout, since each bar adds just its own.
   */
  private createBars(holder: ModelPart, bucket: D3ExportBucket, node: D3Node, frameID = ''): void {
    for (const part of listOf(holder.parts)) this.createProfile(part, bucket, node, frameID);
  }

  /** Nothing for parts that aren't bars, such as hardware on a frame. @param parent node of what holds the bar */
  private createProfile(part: ModelPart, bucket: D3ExportBucket, parent: D3Node, frameID: string): void {
    if (!part.code.startsWith(BAR)) return;
    const { accessLen, sectionQuality, sillOffsetY } = this.options;
    const { d3MatProfile, d3Section } = this.logics;
    // A part can consist of several profiles. Each is judged by itself, so one that is skipped
    // doesn't keep the others from being built.
    for (const { isMirrored, matrix, profile } of BarUtil.membersOf(part)) {
      if (!accessLen && profile.type === ProfileType.ACCESS_LEN) continue;
      // Changes the matrix in place, so it has to happen before the sweep reads it.
      if (part.code === PartCode.SECTION_SILL) Matrix4Helper.appendTranslation(matrix, 0, sillOffsetY, 0);
      const material = d3MatProfile.getMaterial(profile.material?.id ?? '', profile.color ?? '');
      const section = d3Section.getSection(profile.id ?? '', sectionQuality);
      if (!material || !section) continue;
      const geometry = this.sweep(part, BarUtil.outlinesOf(section, isMirrored), matrix, parent, frameID);
      bucket.add(scaled(geometry, material.width, material.height), material);
    }
  }

  private sweep(
    part: ModelPart,
    outlines: readonly (readonly number[])[],
    section: Matrix4,
    parent: D3Node,
    frameID: string,
  ): D3ExportGeometry {
    const { layout = {} } = part;
    const cuts = BarUtil.cutsOf(part);
    const info = this.frameInfos.get(frameID);
    // Comes before the test for isArc: in a bent frame the bar follows the frame's bend. The
    // layout has gone into follow, so the parent's matrix is enough here, whereas the bars below
    // are shaped at their own origin and still need theirs.
    if (info) {
      const { bend, cuts: laid } = info.bent.follow(layout, cuts);
      return SweepUtil.arcY(outlines, section, bend, laid).transform(parent.toGlobal);
    }
    const { arcHeight = 0, isArc, length = 0 } = layout;
    const bar = isArc
      ? SweepUtil.arcZ(outlines, section, SweepUtil.archOf(arcHeight, length), cuts)
      : SweepUtil.line(outlines, section, length, cuts);
    return bar.transform(new D3Node(layout, parent).toGlobal);
  }

  private createFill(part: ModelPart, bucket: D3ExportBucket, parent: D3Node, frameID: string): void {
    const { code, layout = {}, profile, technics } = part;
    const { length = 0, width = 0, height = 0, point = [] } = layout;
    // Fewer than three points enclose no area.
    if (point.length < 3) return;
    const { d3MatGauze, d3MatGlass, d3MatTechnics, d3MatYarn } = this.logics;
    const store = code === PartCode.GLASS ? d3MatGlass : code === PartCode.YARN ? d3MatYarn : d3MatGauze;
    const material = store.getMaterial(profile?.id ?? '');
    if (!material) return;
    const info = this.frameInfos.get(frameID);
    let geometry: D3ExportGeometry;
    if (info) {
      // The pane is cut into equal strips, each turned against the one before: a length of 1000 in
      // 10 steps gives strips of 100.
      const count = SweepUtil.countSteps(length);
      const step = new Matrix4();
      // Fills step, which is why it is created empty above.
      info.bent.turn(step, length / count, layout.z);
      const strips = D3Util.segmentPolygon(point, length, height, count);
      const pane = SlabUtil.bent(strips, { length, width, height }, info.bent.place(layout), step);
      geometry = pane.transform(parent.toGlobal);
    } else {
      const pane = SlabUtil.flat(triangulate(point), width, 0, height);
      geometry = pane.transform(new D3Node(layout, parent).toGlobal);
    }
    // Stretches the picture once over the pane, instead of repeating it by the material's size:
    // 400 along a length of 800 becomes 0.5. It works in place and must run once, before both
    // calls of add, because the glass and its technics share this geometry.
    scaled(geometry, length, height);
    bucket.add(geometry, material);
    const over = technics && d3MatTechnics.getMaterial(technics.id ?? '');
    if (over) bucket.add(geometry, over);
  }

  private createMetal(part: ModelPart, metals: D3ExportMetalSet[], parent: D3Node, frameID: string): void {
    const { layout = {}, profile } = part;
    const data = this.logics.d3Metal.getMetal(profile?.source ?? '');
    if (!data?.object) return;
    const bent = this.frameInfos.get(frameID)?.bent;
    const { toGlobal } = parent;
    // Parent on the left, as in D3Node; only the local placement differs, following the bend
    // instead of the plain layout.
    const matrix = bent
      ? new Matrix4(product(toGlobal.elements, bent.place(layout, ['X', 'Y', 'Z']).elements))
      : new D3Node(layout, parent).toGlobal;
    const set = new D3ExportMetalSet(data, matrix);
    for (const mesh of data.meshs) {
      // One name for each mesh, in the order of data.meshs: GlbModel pairs them by index, so none
      // may be left out.
      const name = `${D3Util.generate('GME_')}_${data.m_code}`;
      // With several such meshes the last one wins; with none the handle stays empty.
      if (mesh.name.startsWith(HANDLE)) set.handle = name;
      set.names.push(name);
    }
    metals.push(set);
  }

  private createWall({ material, shape, width }: Omit<ModelWall, 'id'>, node: D3Node): D3ExportWallSet {
    const set = new D3ExportWallSet();
    const mat: D3MatData = this.logics.d3MatWall.getMaterial(material);
    const geometry = SlabUtil.wall(shape, width).transform(node.toGlobal);
    // A shape without triangles leaves the bucket empty, so its material isn't registered either,
    // but the caller still gets a set.
    if (geometry.numTriangles) set.main.add(scaled(geometry, mat.width, mat.height), mat);
    return set;
  }

  private createBalconyWalls(id: string, { bent, height, length, node }: BentFrameInfo): D3ExportWallSet[] {
    const { sectionOffsetY } = this.options;
    const shown = this.config.threed.project;
    const info = shown?.frameInfos.get(id);
    // The box is measured in the 3D view, if that shows this frame, and lacks the export's offset:
    // with an offset of 50, a box from -30 to 70 gives 20 to 120. Otherwise the depth shrinks to
    // nothing at the offset.
    const box = info && shown!.calcSectionY(info);
    const depth: Depth = box
      ? { minX: box.min.x, minY: box.min.y + sectionOffsetY, maxY: box.max.y + sectionOffsetY }
      : { minX: 0, minY: sectionOffsetY, maxY: sectionOffsetY };
    const thickness = this.config.project.data?.holeThickness ?? 0;
    // The walls are laid out relative to their frame, hence its node as parent.
    return balconyWalls(bent, { length, height }, depth, thickness).map((wall) =>
      this.createWall(wall, new D3Node(wall.layout ?? {}, node)),
    );
  }
}

/** Texture coordinates from mm to shares of the picture. */
function scaled(geometry: D3ExportGeometry, width: number, height: number): D3ExportGeometry {
  // Reads and writes the same list, so a second call would shrink the coordinates again. On a
  // picture 600 mm wide, 300 becomes 0.5.
  D3Util.calcUV(geometry.uvs, geometry.uvs, width, height);
  return geometry;
}
