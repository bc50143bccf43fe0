import { type Container, type FederatedPointerEvent, Rectangle, type Renderer } from 'pixi.js';
import type { Module } from '@edit/codes/kinds';
import type { SketchLogic } from '@edit/controllers/canvas/SketchLogic';
import { boundsOf } from '@edit/document/plan/moduleBounds';
import type { RulerData } from '@edit/document/rulers/RulerData';
import { ReferRegistry } from '@edit/framework/registries/ReferRegistry';
import type { Screenshot } from '@edit/framework/registries/Screenshot';
import type { SketchCanvas } from '@edit/framework/registries/SketchCanvas';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { RectangleLike } from '@edit/geometry/plane/Rectangle';
import { DWSprite } from '../canvas/DWSprite';
import { H5Sprite } from '../canvas/H5Sprite';
import type { Surface } from '../canvas/Surface';
import { CircleHandle } from '../handles/CircleHandle';
import { FrameDrager } from '../handles/FrameDrager';
import { keepSelection } from '../handles/keepSelection';
import { Side } from '../handles/Side';
import { SideDrager } from '../handles/SideDrager';
import { VertexContainer } from '../handles/VertexContainer';
import { VertexView2D } from '../handles/VertexView2D';
import { ImageTransformBox } from '../pictures/ImageTransformBox';
import { ImageView2D } from '../pictures/ImageView2D';
import { hitOf } from '../pointer/hitOf';
import { RulerEdge } from '../rulers/RulerEdge';
import { RulerMetal } from '../rulers/RulerMetal';
import { BaleItem } from '../texts/BaleItem';
import { BaleView2D } from '../texts/BaleView2D';
import type { SideLabel } from '../texts/keepClear';
import { TextView2D } from '../texts/TextView2D';
import { WallView2D } from '../walls/WallView2D';
import { AssistView2D } from './AssistView2D';
import { EdgeView2D } from './EdgeView2D';
import { GuideLines } from './GuideLines';
import { LabelLayer } from './LabelLayer';
import { Sight } from './Sight';
import { type PictureOptions, SketchCamera } from './SketchCamera';
import { SketchPartsLayer } from './SketchPartsLayer';
import { SketchTexts } from './SketchTexts';
import { ZoomLayer } from './ZoomLayer';

/** Handles grow with a smaller zoom up to this factor. */
const LARGEST = 7;
/** Room for rulers, and for panels that cover the edge of the window, in mm. */
const BESIDE = 3000;

/** The drawing of the design, in mm, from the ground up. It hands presses on to the controllers. */
export class SketchView2D extends DWSprite implements SketchCanvas {
  readonly outLines = new H5Sprite();
  readonly holes = new H5Sprite();
  readonly image = new ImageView2D();
  readonly frameWall = new WallView2D();
  readonly wall = new WallView2D();
  readonly areas = new H5Sprite();
  readonly parts = new SketchPartsLayer();
  /** Outlines of photos that lie behind the design. */
  readonly photoEdges = new GuideLines();
  readonly bale = new BaleView2D();
  readonly vertices = new VertexContainer();
  readonly hangingFeet = new LabelLayer();
  readonly asist = new AssistView2D();
  readonly edgeView = new EdgeView2D();
  readonly glassHole = new ZoomLayer();
  readonly tempo = new H5Sprite();
  readonly text = new TextView2D();
  readonly groupContainer = new H5Sprite();
  readonly topImage = new H5Sprite();
  readonly imageTrans = new ImageTransformBox();

  /** Shown inside `groupContainer` while a frame, corner post or wall is selected. */
  readonly frameDrager = new FrameDrager();
  readonly sideDrager = new SideDrager();

  private scaled = 1;
  private _limitedInverseScale = 1;
  private readonly sight = new Sight(this);
  private readonly texts = new SketchTexts(this);

  constructor() {
    super();
    this.mouseEnabled = true;
    this.parts.mouseEnabled = true;
    this.vertices.mouseEnabled = true;
    this.imageTrans.label = 'transform';
    this.asist.rulers.settled = () => this.updateTexts();
    this.asist.rulers.captions = () => [...this.frameWall.captions, ...this.vertices.dots];
    for (const layer of [this.hangingFeet, this.text.cornerTexts])
      layer.on('childAdded', (label) => (label as unknown as SideLabel).keepClear());
    this.addChild(
      this.outLines,
      this.holes,
      this.image,
      this.frameWall,
      this.wall,
      this.areas,
      this.parts,
      this.photoEdges,
      this.bale,
      this.vertices,
      this.hangingFeet,
      this.asist,
      this.edgeView,
      this.glassHole,
      this.tempo,
      this.text,
      this.asist.lines, // a size with half of it below a label would be read wrongly
      this.groupContainer,
      this.topImage,
      this.imageTrans,
    );
    // Each layer is gathered for the renderer by itself: a change in one leaves the others alone.
    const { areas, asist, bale, text, vertices } = this;
    for (const layer of [areas, bale, vertices, asist, text, asist.lines]) layer.isRenderGroup = true;
    this.leaveOutUnseen();
    this.route();
  }

  /** Whatever is drawn on it. */
  override get width(): number {
    return DesignConsts.SKETCH_W;
  }

  override set width(value: number) {
    super.width = value;
  }

  override get height(): number {
    return DesignConsts.SKETCH_H;
  }

  override set height(value: number) {
    super.height = value;
  }

  /** All that can be looked at, in mm: the sketch, and the design with what stands beside it. */
  get reach(): Rectangle {
    let { width: right, height: bottom } = this;
    let [left, top] = [0, 0];
    for (const { bounds } of this.plan?.modules ?? []) {
      if (!bounds || Number.isNaN(bounds.x + bounds.y)) continue;
      left = Math.min(left, bounds.left - BESIDE);
      top = Math.min(top, bounds.top - BESIDE);
      right = Math.max(right, bounds.right + BESIDE);
      bottom = Math.max(bottom, bounds.bottom + BESIDE);
    }
    return new Rectangle(left, top, right - left, bottom - top);
  }

  get notes(): RectangleLike[] {
    const { image, text, topImage } = this;
    const views: Container[] = [image, topImage, text.text].flatMap(({ children }) => children);
    const arcs = (this.parts.held as { arcBox?: RectangleLike | null }[]).flatMap(({ arcBox }) => arcBox ?? []);
    return [...views.flatMap((view) => H5Sprite.getH5Bounds(view, this) ?? []), ...arcs];
  }

  private leaveOutUnseen(): void {
    const { sight } = this;
    this.onRender = (renderer) => this.prepare(renderer as Renderer);
    this.parts.on('childAdded', (block) =>
      sight.watch(block as ZoomLayer, ({ data }: { data: Module | null }) => data && boundsOf(data), false),
    );
    for (const layer of [this.areas, this.asist.rulers]) sight.watch(layer, ({ place }: Surface) => place);
    for (const layer of [this.bale, this.hangingFeet, ...(this.text.children as LabelLayer[])])
      sight.watch(layer, ({ x, y }: Container) => ({ left: x, top: y, right: x, bottom: y }));
  }

  // --- handles and labels keep their size on the screen ---

  /** 1 / zoom. */
  get inverseScale(): number {
    return this.scaled;
  }

  set inverseScale(value: number) {
    this.scaled = value;
    this._limitedInverseScale = MathUtil.clamp(value, 1, LARGEST);
    const { asist, bale, frameDrager, frameWall, glassHole, hangingFeet, imageTrans, parts, text, vertices, wall } =
      this;
    const marks = [this.photoEdges, bale, vertices, glassHole, hangingFeet, asist, text, imageTrans, frameDrager];
    for (const layer of [frameWall, wall, parts, ...marks]) layer.inverseScale = this._limitedInverseScale;
    this.updateTexts();
  }

  /** For texts that have got another size. */
  layOutLabels(): void {
    for (const layer of [this.asist.rulers, this.frameWall, this.wall]) layer.inverseScale = this.limitedInverseScale;
    this.texts.place();
  }

  /** Texts make way for what is drawn, and for those that rank above them, when it is next painted. */
  updateTexts(): void {
    this.texts.ask();
    this.onViewUpdate(); // asks for that
  }

  private prepare(renderer: Renderer): void {
    const isOther = this.sight.look(renderer);
    if (renderer.renderTarget.renderingToScreen) this.texts.prepare(isOther);
  }

  /** The zoom has come to rest. */
  rest(): void {
    this.texts.rest();
  }

  get limitedInverseScale(): number {
    return this._limitedInverseScale;
  }

  takePicture(options: PictureOptions): Screenshot {
    this.sight.showAll();
    return SketchCamera.take(this, options);
  }

  // --- presses ---

  get logic(): SketchLogic {
    return this.logics.sketch;
  }

  /** A press that is taken neither moves the view nor selects. Two fingers always belong to the view. */
  private route(): void {
    for (const click of ['click', 'tap'])
      this.bale.on(click, (event: FederatedPointerEvent) => {
        const hit = hitOf(event);
        if (!(hit instanceof BaleItem)) return;
        event.stopPropagation();
        this.keepPlace(event);
        this.logic.baleClick(hit);
      });
    keepSelection(this.vertices);
    this.onPress(this.vertices, (event) => {
      const { target } = event;
      if (target instanceof VertexView2D) return () => this.logic.vertexDrag(target, event);
    });
    this.onPress(this.parts, (event) => {
      const { target } = event;
      if (target instanceof CircleHandle && target.target) return () => this.logic.partDrag(target.target!, event);
    });
    this.onPress(this.asist, (event) => {
      const { target } = event;
      this.keepPlace(event);
      if ((target instanceof RulerEdge || target instanceof RulerMetal) && target.selected && target.data)
        return () => this.logics.ruler.startDrag(target.data as RulerData, event);
    });
    this.onPress(this.sideDrager, (event) => {
      const { target } = event;
      if (target instanceof Side) return () => this.sideDrager.startSideDrag(event, target);
    });
  }

  /** Notes the place of the pointer, for what is shown there. */
  private keepPlace({ global }: FederatedPointerEvent): void {
    ReferRegistry.stagePoisiton = { x: global.x, y: global.y };
  }

  /** @param claim says what to do about the press, if anything */
  private onPress(layer: Container, claim: (event: FederatedPointerEvent) => (() => void) | void): void {
    layer.on('pointerdown', (event: FederatedPointerEvent) => {
      if (this.views.scaler?.pointerCount) return;
      const start = claim(event);
      if (!start) return;
      event.stopPropagation();
      start();
    });
  }
}
