import { AreaCode } from '@edit/codes/AreaCode';
import { childrenOf, isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { GlassUtil } from '@edit/document/fills/GlassUtil';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { AreaData } from '@edit/document/graph/AreaData';
import type { PartData } from '@edit/document/parts/PartData';
import type { PartImageData } from '@edit/document/parts/PartImageData';
import { ModuleMemo } from '@edit/document/plan/ModuleMemo';
import { PlanMemo } from '@edit/document/plan/PlanMemo';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import type { WallData } from '@edit/document/walls/WallData';
import { KXObject } from '@edit/framework/core/KXObject';
import { assign } from '@edit/framework/records/assign';
import { createView } from '@edit/framework/registries/createView';
import { inEditor } from '@edit/framework/registries/inEditor';
import type { CanvasLayer, CanvasView, SketchCanvas } from '@edit/framework/registries/SketchCanvas';
import type { PartGlassHoleView2D } from '@edit/views/fills/PartGlassHoleView2D';
import type { WallView } from '@edit/views/walls/WallView';
import { PlanWatch } from './PlanWatch';
import { addMissing, type Drawn, showViews } from './showViews';

/** What can be drawn anew by itself. */
export type Piece = 'changes' | 'parts' | 'frameWall' | 'walls' | 'images' | 'bale' | 'glassHoles';

/** The view of a part holds those of its children in a layer of its own. */
export type PartCanvas = CanvasView & { readonly container: CanvasLayer };

/** Lets the layers of the sketch follow the plan: views appear, go and are drawn anew as its records are. */
export class DesignDrawing extends inEditor(KXObject) {
  private readonly watch = new PlanWatch();
  private readonly holes = new ModuleMemo((frame: PartFrameData) =>
    GlassUtil.getAllHoleInfo(GlassUtil.retrieveGlassInFrame(frame)),
  );

  /** @param pieces none for everything */
  draw(plan: ProjectData, view: SketchCanvas, pieces: ReadonlySet<Piece | Drawn>): void {
    const whole = !pieces.size || pieces.has('changes');
    const walls = whole || pieces.has('walls');
    if (whole) this.drawModules(plan, view, this.watch.look(plan, !pieces.size));
    if (walls) this.showWalls(view.wall, plan.walls.toArray());
    if (whole || pieces.has('images')) this.drawImages(plan, view);
    for (const piece of pieces)
      if (typeof piece === 'object') (piece.view as CanvasView | null | undefined)?.update?.();
    if (pieces.has('parts')) this.drawParts(plan, view, plan.modules);
    if (pieces.has('glassHoles')) this.drawGlassHoles(plan, view.glassHole);
    if (walls || pieces.has('frameWall')) this.drawFrameWall(plan, view);
    if (pieces.has('bale')) this.logics.bale.update();
    if (walls) view.frameDrager.refresh();
    view.updateTexts();
  }

  // --- frames and corner posts ---

  /** Lets all layers follow the plan, and draws these frames and corner posts with all that is in them. */
  private drawModules(plan: ProjectData, view: SketchCanvas, modules: readonly Module[]): void {
    const areas = modules.flatMap((module) =>
      isPart(module, PartCode.FRAME) && module.area ? allIn.get(module.area) : [],
    );
    const shown = plan.areas.toArray().filter((area) => area.code !== AreaCode.STICK_FAN);
    showViews(view.areas, shown, areas);
    const posts = modules.flatMap((module) =>
      isPart(module, PartCode.CORNER) ? [module.edge?.p1, module.edge?.p2] : [],
    );
    const ends = [...areas.flatMap((area) => area.vertexes), ...posts].filter((vertex) => vertex != null);
    this.logics.vertex.updateVertices(ends);
    this.drawParts(plan, view, modules);
    if (modules.length) this.drawGlassHoles(plan, view.glassHole);
    this.logics.bale.update(modules);
  }

  private drawParts(plan: ProjectData, view: SketchCanvas, modules: readonly Module[]): void {
    for (const part of modules) settle(part);
    showViews(view.parts, plan.modules, modules);
  }

  private drawGlassHoles({ frames }: ProjectData, layer: CanvasLayer): void {
    const old = new Map((layer.children as PartGlassHoleView2D[]).map((view) => [view.data, view]));
    const holes = frames.flatMap((frame) => this.holes.get(frame));
    showViews(
      layer,
      holes.map((data) => ({ view: old.get(data) ?? createView('PartGlassHoleView2D', data) })),
    );
  }

  // --- photos and marks ---

  /** A picture with handles lies on top, until they are taken off. */
  private drawImages({ images }: ProjectData, { image: photos, imageTrans, topImage: marks }: SketchCanvas): void {
    const views = new Set<object | null>(images.toArray().map(({ view }) => view));
    for (const layer of [photos, marks])
      for (const old of layer.children.filter((view) => !views.has(view))) layer.removeChild(old);
    if (imageTrans.target && !views.has(imageTrans.target)) imageTrans.select(null);
    const isMark = ({ sourceType }: PartImageData): boolean => sourceType === '1';
    const viewsOf = (records: readonly PartImageData[]): CanvasView[] =>
      records.flatMap(({ view }) => (view as CanvasView | null) ?? []);
    addMissing(marks, viewsOf(images.toArray().filter(isMark)));
    addMissing(photos, viewsOf(images.toArray().filter((image) => !isMark(image))));
  }

  // --- walls ---

  private drawFrameWall({ frameAdded, frameWall: wall }: ProjectData, view: SketchCanvas): void {
    const selected = this.config.select.selectedItems;
    const alone = selected.length === 1 && selected[0] === wall;
    this.showWalls(view.frameWall, frameAdded ? [wall] : []);
    if (!alone) return;
    if (frameAdded && wall.realHeight > 0 && wall.width > 0) this.logics.frameDrager.updatePos();
    else this.logics.part.partDiselect();
  }

  /** The view of a wall has bounds of its own, since it can be dragged. */
  private showWalls(layer: CanvasLayer, walls: readonly WallData[]): void {
    for (const wall of walls) {
      this.logics.wall.addWall(wall);
      const { left, top, right, bottom, realBottom } = wall;
      if (wall.view) assign(wall.view as WallView, { left, top, right, bottom, realBottom });
    }
    showViews(layer, walls);
  }
}

/** The area and all that it is divided into. */
const allIn = new PlanMemo('structure', (area: AreaData): readonly AreaData[] => [
  area,
  ...(area.children ?? []).flatMap((child) => allIn.get(child)),
]);

/** Lets the views below a part's view follow its children; the part's own update draws them. */
function settle(part: PartData): void {
  const children = childrenOf(part);
  const layer = (part.view as Partial<PartCanvas> | null)?.container;
  if (layer && !isSettled(layer, children)) {
    const views = new Set<object>(children.flatMap(({ view }) => view ?? []));
    for (const old of layer.children.filter((view) => !views.has(view))) layer.removeChild(old);
    for (const view of views) if (!(view as CanvasView).parent) layer.addChild(view);
  }
  for (const child of children) settle(child);
}

/** Whether the layer holds the views of just these parts, but for those that a tool has taken elsewhere. */
function isSettled(layer: CanvasLayer, parts: readonly PartData[]): boolean {
  let held = 0;
  for (const { view } of parts) {
    const parent = view && (view as CanvasView).parent;
    if (view && !parent) return false;
    if (parent === layer) held++;
  }
  return held === layer.children.length;
}
