import { SillWallUtil } from '@edit/calculation/follow/SillWallUtil';
import { TextPlaceUtil } from '@edit/calculation/follow/TextPlaceUtil';
import { AreaCode } from '@edit/codes/AreaCode';
import { childrenOf, isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { AreaData } from '@edit/document/graph/AreaData';
import type { PartData } from '@edit/document/parts/PartData';
import type { PartImageData } from '@edit/document/parts/PartImageData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh, RefreshStage } from '@edit/framework/commands/Refresh';
import { EventBus } from '@edit/framework/messages/EventBus';
import { Memo } from '@edit/framework/records/Memo';
import type { Screenshot } from '@edit/framework/registries/Screenshot';
import type { CanvasLayer, CanvasView, SketchCanvas } from '@edit/framework/registries/SketchCanvas';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Rectangle, type RectangleLike } from '@edit/geometry/plane/Rectangle';
import { RectangleUtil } from '@edit/geometry/plane/RectangleUtil';
import type { Press } from '@edit/views/pointer/Drag';
import type { PictureOptions } from '@edit/views/sketch/SketchCamera';
import { DesignDrawing, type Piece } from './DesignDrawing';
import type { Drawn } from './showViews';
import { SiteDrawing } from './SiteDrawing';

/** The view of a part holds those of its children in a layer of its own. */
type PartCanvas = CanvasView & { readonly container: CanvasLayer };

/** A new picture gets its handles once it has been drawn, in ms. */
const FRESH_DELAY = 120;
/** Room for the rulers that come with more mullions while there are openings to fill, in mm. */
const SPARE = 2 * DesignConsts.THICKNESS_RULER;
const DEBUG_RADIUS = 5;
/** Around the design in a picture, in mm. */
const MARGIN = 30;
/** How much of the design shines through while an outline is drawn over it. */
const DIMMED = 0.04;
/** And of its sizes, while they change. */
const FAINT = 0.15;

/**
 * The canvas: what the sketch shows of the open plan.
 *
 * Its layers follow the plan. A command enters and removes records and then asks for a refresh; views appear, go and
 * are drawn anew by themselves, also after undo and redo.
 */
export class SketchLogic extends DWLogic {
  /** Holds refreshes back while many parts are added one by one. */
  willDelay = false;
  private readonly site = new SiteDrawing();
  private readonly design = new DesignDrawing();
  /** Where lifted views belong. */
  private readonly indices = new WeakMap<object, { home: CanvasLayer; index: number }>();
  private readonly drawing = new Refresh<Piece | Drawn>(RefreshStage.PARTS, (pieces) => this.draw(pieces));
  private readonly grasping = new Refresh<PartImageData>(RefreshStage.PANELS, (images) => {
    for (const image of images) this.grasp(image);
  });
  private readonly fitting = new Refresh<'gently'>(RefreshStage.PANELS, (how) =>
    this.views.scaler?.fixToCenter(how.has('gently')),
  );

  private get view(): SketchCanvas | undefined {
    return this.views.sketch;
  }

  // --- refreshing ---

  /** Draws the plan as it is. After an edit `project.updateDesign()` first brings in line what follows from it. */
  updateAll(): void {
    if (this.willDelay) return;
    this.logics.hangingFeet.show();
    // A command has recorded what it changed. Outside of one everything is drawn.
    if (Refresh.inCommand) this.drawing.ask('changes');
    else this.drawing.ask();
  }

  /** @param parts none for all frames and corner posts with everything in them */
  updateParts(...parts: Drawn[]): void {
    if (parts.length) this.drawing.ask(...parts);
    else this.drawing.ask('parts');
  }

  updateGlassHoles(): void {
    this.drawing.ask('glassHoles');
  }

  updateBale(): void {
    this.drawing.ask('bale');
  }

  updateHangingFeet(): void {
    this.logics.hangingFeet.update();
  }

  /** @param move false when only the size of the sill has changed */
  updateFrameWall(move = true): void {
    const { plan } = this;
    if (plan?.frameAdded && move) SillWallUtil.place(plan);
    else if (plan?.frameAdded) SillWallUtil.resize(plan);
    this.drawing.ask('frameWall');
  }

  /** All walls with their sizes. */
  updateWalls(): void {
    this.drawing.ask('walls');
  }

  /** @param fresh a new picture: it gets the handles */
  updateImages(fresh: PartImageData | null = null): void {
    this.drawing.ask('images');
    if (fresh) this.grasping.ask(fresh);
  }

  private draw(pieces: ReadonlySet<Piece | Drawn>): void {
    const { plan, view } = this;
    if (plan && view) Memo.within(() => this.design.draw(plan, view, pieces));
  }

  // --- single views, for bringing a whole plan onto the canvas or taking it off ---

  /** @param parent the view to put it into; none for the layer of whole frames and corner posts */
  addPartData(part: PartData, parent: object | null = null, update = true, recursive = true): void {
    const { view } = part;
    if (!view) return;
    this.addPart(view, parent);
    if (update) (view as CanvasView).update?.();
    if (recursive) for (const child of childrenOf(part)) this.addPartData(child, view, update);
  }

  removePartData(part: PartData): void {
    this.removePart(part.view);
  }

  addPart(view: object | null, parent: object | null = null): void {
    if (view) add(layerOf(parent) ?? this.view?.parts, view);
  }

  removePart(view: object | null): void {
    const parent = (view as CanvasView | null)?.parent as CanvasLayer | null | undefined;
    if (view) parent?.removeChild(view);
  }

  addAreaData(area: AreaData): void {
    if (area.view) this.addArea(area.view);
    (area.view as CanvasView | null)?.update?.();
    for (const child of area.children ?? []) if (child.code !== AreaCode.STICK_FAN) this.addAreaData(child);
  }

  removeAreaData(area: AreaData): void {
    if (area.view) this.removeArea(area.view);
    for (const child of area.children ?? []) this.removeAreaData(child);
  }

  addArea(view: object): void {
    add(this.view?.areas, view);
  }

  removeArea(view: object): void {
    remove(this.view?.areas, view);
  }

  addVertex(view: object): void {
    add(this.view?.vertices, view);
  }

  removeVertex(view: object): void {
    remove(this.view?.vertices, view);
  }

  /** Marks lie in front of the design, photos behind it. Those of an opened plan have no handles. */
  addImageData(image: PartImageData): void {
    const { view } = image;
    const sketch = this.view;
    if (!view || !sketch) return;
    add(image.sourceType === '1' ? sketch.topImage : sketch.image, view);
  }

  /** Puts the handles around a picture. */
  private grasp(image: PartImageData): void {
    if (!this.view || !image.view) return;
    setTimeout(() => {
      // The picture may be gone by now.
      if (this.plan?.images.get(image.id) === image) this.view?.imageTrans.select(image.view);
    }, FRESH_DELAY);
  }

  /** Lifts a view over the design for a while. */
  addTempo(view: CanvasView): void {
    const layer = this.view?.tempo;
    const home = view.parent as CanvasLayer | null | undefined;
    if (!layer || home === layer) return;
    if (home) this.indices.set(view, { home, index: home.children.indexOf(view) });
    layer.addChild(view);
  }

  /** Puts a lifted view back to where it was. */
  removeTempo(view: CanvasView): void {
    const layer = this.view?.tempo;
    if (!layer || view.parent !== layer) return;
    layer.removeChild(view);
    const place = this.indices.get(view);
    if (place) place.home.addChildAt(view, Math.min(place.index, place.home.children.length));
    this.indices.delete(view);
  }

  /** Marks a place on the sketch while a fault is looked for. */
  drawDebugPoint({ x, y }: PointLike, color: number): void {
    this.view?.tempo.circle(x, y, DEBUG_RADIUS).fill(color);
  }

  clearDebugs(): void {
    this.view?.tempo.clear();
  }

  // --- presses that the sketch hands on ---

  /** @param handle on a corner of the design */
  vertexDrag(handle: object, press: Press): void {
    this.logics.vertex.drag(handle, press);
  }

  partDrag(bar: object, press: Press): void {
    this.logics.part.drag(bar, press);
  }

  /** A click on the number of a part selects the part, and offers what can be done with it. */
  baleClick({ part }: { readonly part: PartData | null }): void {
    const { select, shortcut } = this.logics;
    if (!part) return;
    select.select(false, part);
    if (!this.plan?.editable || !this.config.shortcutDisplay) return;
    if (isPart(part, PartCode.FRAME) || isPart(part, PartCode.CORNER)) shortcut.displayMenu(true, part);
    const leaf = isPart(part, PartCode.FAN) ? part.leaf : null;
    if (leaf) shortcut.displayMenu(true, leaf, part);
  }

  /** Shows the measured wall openings, and puts the design into the one that it belongs to. */
  parseData(): void {
    this.site.parseData();
  }

  // --- the whole sketch ---

  /** @param withOutlines also what was measured on site */
  clear(withOutlines = false): void {
    const sketch = this.view;
    if (!sketch) return;
    const { parts, areas, tempo, wall, frameWall, edgeView, vertices, glassHole, bale, hangingFeet, text } = sketch;
    const texts = [text.cornerTexts, text.text, text.leafText, text.glassText, text.fillRaillText];
    const layers = [parts, areas, tempo, wall, frameWall, edgeView, vertices, glassHole, bale, hangingFeet, ...texts];
    if (withOutlines) layers.push(sketch.holes, sketch.outLines);
    for (const layer of layers) layer.removeChildren();
    this.removeDrager();
  }

  /** Takes the handles off the selected part. */
  removeDrager(): void {
    const sketch = this.view;
    if (!sketch) return;
    sketch.groupContainer.removeChildren();
    sketch.frameDrager.target = null;
  }

  clearImages(): void {
    const sketch = this.view;
    if (!sketch) return;
    sketch.image.removeChildren();
    sketch.topImage.removeChildren();
    sketch.imageTrans.select(null);
  }

  /** Gives a drawing tool the canvas to itself. @param options.dim for outlines that don't depend on the design */
  drawBoard(on: boolean, { dim = false } = {}): void {
    EventBus.emit('draw', on);
    if (this.view) this.view.asist.canvas.visible = on;
    this.drawFree(on && dim);
  }

  /** Dims the design while an outline is drawn over it. */
  drawFree(on: boolean): void {
    const sketch = this.view;
    if (!sketch) return;
    const { wall, frameWall, areas, parts, bale, text, vertices, asist, groupContainer, glassHole } = sketch;
    for (const layer of [wall, frameWall, areas, parts, bale, text, vertices, groupContainer, glassHole])
      layer.alpha = on ? DIMMED : 1;
    asist.rulers.alpha = text.leafText.alpha = on ? DIMMED : 1;
  }

  /** Fades the sizes and texts of the design while something is dragged, since its new sizes stand there. */
  dimSizes(on: boolean): void {
    const { asist, text } = this.view ?? {};
    if (asist && text) asist.rulers.alpha = text.alpha = on ? FAINT : 1;
  }

  // --- positions ---

  /** Shows the whole design with its rulers, once they are drawn. @param gently by a move that the eye can follow */
  fitView(gently = false): void {
    this.fitting.ask(...(gently ? (['gently'] as const) : []));
  }

  /** For panels beside the drawing, once they have opened or closed. */
  refitView(): void {
    this.views.scaler?.refit?.();
  }

  /**
   * The box that the view is fitted to: the design with its walls, rulers, pictures and notes. Frames that are ordered
   * by themselves count alone. Without a design it is the middle of the sketch.
   */
  getClipInfo(): Rectangle {
    const { hosts = [], modules = [], walls } = this.plan ?? {};
    const shown: readonly object[] = [...(hosts.length ? hosts : modules), ...(walls?.toArray() ?? [])];
    const boxes: RectangleLike[] = shown.flatMap((part) => (part as { bounds?: Rectangle | null }).bounds ?? []);
    if (!hosts.length) boxes.push(...(this.view?.notes ?? []));
    if (!boxes.length) return new Rectangle(DesignConsts.HALF_SKETCH_W, DesignConsts.HALF_SKETCH_H);
    boxes.push(...this.logics.ruler.getRulerBounds());
    const [left, top] = [Math.min(...boxes.map((box) => box.left)), Math.min(...boxes.map((box) => box.top))];
    const [right, bottom] = [Math.max(...boxes.map((box) => box.right)), Math.max(...boxes.map((box) => box.bottom))];
    const spare = this.plan!.areaEmpty ? SPARE : 0;
    return new Rectangle(left - spare, top - spare, right - left + spare, bottom - top + spare);
  }

  /** How far a design moves when it comes onto the sketch. It stays where it was drawn. */
  translateAllToCenter(_bounds: Rectangle): Point {
    return new Point();
  }

  /** Moves the whole design so that its main frame stands in the middle of the sketch. */
  translateToCenter(): void {
    const { plan } = this;
    const outline = plan && ProjectUtil.calculateContour(plan, false);
    if (!outline) return;
    const { x, y } = RectangleUtil.getCenter(outline.rect);
    this.moveDesign(DesignConsts.HALF_SKETCH_W - x, DesignConsts.HALF_SKETCH_H - y);
  }

  /** In mm, with all that belongs to it. */
  moveDesign(x: number, y: number): void {
    const { plan } = this;
    if (!plan) return;
    for (const vertex of plan.vertexes.toArray()) {
      vertex.x += x;
      vertex.y += y;
    }
    TextPlaceUtil.moveAll(plan, { x, y });
    this.logics.project.updateDesign();
  }

  /** Brings the plan's picture up to date: it shows the plan as it is now. @param render false only shows the selection anew */
  updateThumb(plan?: ProjectData | null, render?: false): void;
  updateThumb(plan: ProjectData | null, render: true): Promise<void>;
  updateThumb(plan: ProjectData | null = this.config.project.data, render = false): Promise<void> | void {
    if (render) return this.renderThumb(plan);
    const { select } = this.logics;
    const [item, ...others] = select.currSelected;
    if (!item || others.length) return;
    select.disselect();
    select.select(false, item);
  }

  private async renderThumb(plan: ProjectData | null): Promise<void> {
    const picture = plan?.hosts.length ? this.screenshotHosts(plan.hosts) : this.screenshot();
    if (plan && picture) plan.thumbData = await picture.img;
  }

  /** A picture of the whole plan, in pixels. @param margin around all that it shows, in mm */
  screenshot(maxWidth = 2048, maxHeight = 1024, showAssist = true, margin = MARGIN): Screenshot | null {
    return this.picture({ maxWidth, maxHeight, rulers: showAssist, margin });
  }

  /** The drawing as the canvas shows it, as large as it fits an area of the page: in its colours, with texts to read. */
  async pictureFor(width: number, height: number): Promise<string | null> {
    const hosts = this.plan?.hosts ?? [];
    const area = { maxWidth: width, maxHeight: height, rulers: true, margin: MARGIN };
    return this.picture({ ...area, asSeen: true, ...(hosts.length && { hosts }) })?.img ?? null;
  }

  /** A picture of some frames or corner posts only. */
  screenshotHosts(hosts: readonly Module[], maxWidth = 2048, maxHeight = 1024, showAssist = true): Screenshot | null {
    return this.picture({ hosts, maxWidth, maxHeight, rulers: showAssist, margin: MARGIN });
  }

  /** A picture of all that is on the sketch, as a data address. */
  async drawStage(maxWidth = 2048, maxHeight = 1024): Promise<string | null> {
    return this.picture({ maxWidth, maxHeight, rulers: true, margin: 0 })?.img ?? null;
  }

  /** Nothing is selected while it is taken; afterwards all is as before. */
  private picture(options: PictureOptions): Screenshot | null {
    const { config, logics, view } = this;
    if (!view) return null;
    const selected = logics.select.currSelected.filter((item) => item.selected);
    const { imageTrans } = view;
    const held = imageTrans.target;
    const show = (picture: boolean): void => {
      config.screenShotMode = picture && !options.asSeen;
      for (const item of selected) item.selected = !picture;
      this.draw(new Set(['parts']));
      logics.ruler.updateRulersShotcut(picture, options.hosts);
      imageTrans.select(picture ? null : held); // a photo with handles lies in front of the design
    };
    logics.shortcut.displayMenu(false);
    // The plan stays as it is, however often it is drawn.
    return Memo.within(() => {
      try {
        show(true);
        return view.takePicture(options);
      } finally {
        show(false);
      }
    });
  }
}

/** Of a part's view, the layer for its children; any other parent is a layer itself. */
function layerOf(parent: object | null): CanvasLayer | null {
  return (parent as Partial<PartCanvas> | null)?.container ?? (parent as CanvasLayer | null);
}

function add(layer: CanvasLayer | undefined, view: CanvasView): void {
  if (layer && view.parent !== layer) layer.addChild(view);
}

function remove(layer: CanvasLayer | undefined, view: CanvasView): void {
  if (layer && view.parent === layer) layer.removeChild(view);
}
