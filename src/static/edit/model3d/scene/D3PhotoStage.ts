import {
  AmbientLight,
  AxesHelper,
  BoxGeometry,
  CanvasTexture,
  DirectionalLight,
  type Material,
  Matrix4,
  Mesh,
  MeshStandardMaterial,
  PerspectiveCamera,
  RepeatWrapping,
  Scene,
  SRGBColorSpace,
  TextureLoader,
  Vector2,
  WebGLRenderer,
} from 'three';
import { OrbitControls } from 'three/addons/controls/OrbitControls.js';
import { PartCode } from '@edit/codes/PartCode';
import { assign } from '@edit/framework/records/assign';
import { facingOf } from '../geometry/facingOf';
import { Daylight } from '../surfaces/Daylight';
import { JointShades } from '../surfaces/JointShades';
import type { D3ProjectModel } from './D3ProjectModel';
import { D3ViewUtil } from './D3ViewUtil';
import { FloorShadow } from './FloorShadow';
import { reachOf } from './framing';

/** The longest side of a model on the stage. */
const MODEL_SIZE = 10;
const DISTANCE = 12;
const FLOOR_SIZE = 20;
const AXES = 10;
/** Of the free space, for a closed model. */
const FILLED = 0.9;
const CLOSEST = 2.4;
/** Half turns of the view for a drag over the whole height. */
const TURNING = 1;
/** Marks in the page's timeline when the user first sees a model. */
const SHOWN = 'model-shown';

/** Panels over the stage, in px from each of its sides. */
export interface Insets {
  readonly top: number;
  readonly right: number;
  readonly bottom: number;
  readonly left: number;
}

interface TriedColour {
  readonly url: string;
  readonly surfaces: MeshStandardMaterial[];
}

/** The 3D stage over the photo: one model on a floor, drawn when something has changed. */
export class D3PhotoStage {
  readonly scene = new Scene();
  readonly camera = new PerspectiveCamera(75, 1, 0.1, 10_000);
  readonly renderer: WebGLRenderer;
  readonly orbit: OrbitControls;
  private readonly directLight = new DirectionalLight(0xffffff, 0.6);
  private readonly daylight: Daylight;
  private readonly shades: JointShades;
  private three3D: AxesHelper | null = null;
  private floor: Mesh | null = null;
  private readonly shadow = new FloorShadow(FLOOR_SIZE);
  private model: D3ProjectModel | null = null;
  /** Where the model was put to fill the stage. */
  private fitted = new Matrix4();
  /** Colours that are tried on the model, by the side of the bars. */
  private readonly tried = new Map<string, TriedColour>();
  /** Whether the user has moved the model from where it was fitted. */
  private isMoved = false;
  private isFloorShown = true;
  private frame = 0;

  constructor(
    readonly canvas: HTMLCanvasElement,
    private readonly insets: Insets,
  ) {
    this.renderer = new WebGLRenderer({ canvas, antialias: true, alpha: true, preserveDrawingBuffer: true });
    this.renderer.setPixelRatio(Math.min(window.devicePixelRatio, 2));
    this.renderer.shadowMap.enabled = true;
    this.renderer.debug.checkShaderErrors = false; // asking for them halts the page while they are compiled
    this.daylight = new Daylight(this.renderer);
    this.scene.environment = this.daylight.texture;
    this.shades = new JointShades(this.renderer, () => this.redraw());
    this.orbit = new OrbitControls(this.camera, canvas);
    this.orbit.rotateSpeed = TURNING / 2;
    this.orbit.addEventListener('change', () => this.redraw());
    this.addLight();
    this.resetCamera();
    this.onResize();
  }

  /** In px; as high as wide on an upright window. */
  getStageSize(): { width: number; height: number } {
    const { innerHeight, innerWidth: width } = window;
    return { width, height: Math.min(innerHeight, width) };
  }

  onResize(): void {
    const { height, width } = this.getStageSize();
    const before = this.renderer.getSize(new Vector2());
    // A new size empties the canvas, an equal one too.
    if (before.width !== width || before.height !== height) this.renderer.setSize(width, height);
    this.camera.aspect = width / height;
    this.frameModel();
    this.redraw();
  }

  /** Zooms until the model fills the space between the panels: from where the viewer stands, it would be lost there. */
  private frameModel(): void {
    const { camera, insets, model } = this;
    const { height, width } = this.getStageSize();
    const [freeWidth, freeHeight] = [width - insets.left - insets.right, height - insets.top - insets.bottom];
    if (model) {
      const { bottom, x, y } = reachOf(model, DISTANCE);
      const unit = height / Math.tan((camera.fov * Math.PI) / 360);
      const fit = FILLED * Math.min(freeWidth / (x * unit), freeHeight / (y * unit));
      if (Number.isFinite(fit)) {
        camera.zoom = Math.min(fit, CLOSEST);
        this.addPlane(bottom);
      }
    }
    // Also updates how the camera sees.
    camera.setViewOffset(
      width,
      height,
      (insets.right - insets.left) / 2,
      (insets.bottom - insets.top) / 2,
      width,
      height,
    );
  }

  addLight(): void {
    const { directLight, scene } = this;
    directLight.castShadow = true;
    directLight.shadow.mapSize.set(1024, 1024);
    directLight.shadow.normalBias = 0.05;
    assign(directLight.shadow.camera, { left: -10, right: 10, top: 10, bottom: -10, near: 2, far: 40 });
    scene.add(new AmbientLight(0xffffff, 1.2), directLight);
  }

  private resetCamera(): void {
    this.camera.position.set(0, 0, DISTANCE);
    this.camera.lookAt(0, 0, 0);
    this.orbit.target.set(0, 0, 0);
    this.orbit.update();
  }

  /** Draws the floor and a sample of each surface, which nobody sees: the first model finds everything ready. */
  prepare(surfaces: readonly Material[]): void {
    const box = new BoxGeometry();
    const samples = surfaces.map((surface) => {
      const { transparent } = surface;
      return assign(new Mesh(box, surface), { castShadow: !transparent, receiveShadow: true });
    });
    this.addPlane(0);
    this.scene.add(...samples);
    this.render();
    this.scene.remove(...samples);
    box.dispose();
  }

  /** Takes the place of the model before. One that is still loading is fitted again when it is whole. */
  addModel(model: D3ProjectModel): void {
    this.removeModel();
    this.model = model;
    this.isMoved = false;
    performance.clearMarks(SHOWN);
    this.scene.add(model);
    this.fit(model);
    this.resetCamera();
    void model.ready.then(() => {
      if (this.model !== model) return;
      if (!this.isMoved) this.fit(model);
      this.redraw();
    });
  }

  /** Puts the model back to where it was fitted, and the viewer in front of it. */
  resetModel(): void {
    const { model } = this;
    if (!model) return;
    this.isMoved = false;
    this.fitted.decompose(model.position, model.quaternion, model.scale);
    this.resetCamera();
    this.redraw();
  }

  /** The model's z axis points up on the screen, and its middle is that of the stage. */
  private fit(model: D3ProjectModel): void {
    model.position.set(0, 0, 0);
    model.rotation.set(0, 0, 0);
    model.scale.setScalar(1);
    const scale = D3ViewUtil.getFitScale(model, MODEL_SIZE);
    if (!scale) return;
    model.scale.setScalar(scale);
    model.rotation.set(-Math.PI / 2, 0, -facingOf(model.data));
    model.position.sub(D3ViewUtil.getOffsetVector3(model));
    model.updateMatrix();
    this.fitted.copy(model.matrix);
    model.traverse((node) => {
      const { isMesh, material } = node as Mesh;
      if (!isMesh) return;
      node.receiveShadow = true;
      node.castShadow = ![material].flat().some(({ transparent }) => transparent);
    });
    this.frameModel();
    this.redraw();
  }

  removeModel(): void {
    for (const side of this.tried.keys()) this.forget(side);
    this.model?.removeFromParent();
    this.model = null;
    cancelAnimationFrame(this.frame);
    this.frame = 0;
  }

  /** The user has moved the model. */
  noteMove(): void {
    this.isMoved = true;
    this.redraw();
  }

  /** @param height of the floor */
  addPlane(height: number): void {
    this.floor ??= this.createFloor();
    this.floor.position.y = height;
    this.floor.visible = this.isFloorShown;
  }

  private createFloor(): Mesh {
    const map = new TextureLoader().load('./assets/texture/bar.png', () => this.redraw());
    map.wrapS = map.wrapT = RepeatWrapping;
    map.repeat.set(4, 4);
    map.colorSpace = SRGBColorSpace;
    const surface = new MeshStandardMaterial({
      map,
      roughness: 0.6,
      metalness: 0.1,
      alphaMap: fade('#fff', '#000'),
      transparent: true,
      depthWrite: false, // bars that have moved apart are seen below it
    });
    const floor = new Mesh(new BoxGeometry(FLOOR_SIZE, 0.01, FLOOR_SIZE), surface);
    floor.receiveShadow = true;
    floor.renderOrder = -2;
    this.shadow.position.y = 0.01;
    this.shadow.renderOrder = -1;
    floor.add(this.shadow);
    this.scene.add(floor);
    return floor;
  }

  /** There is no floor on a photo. */
  showPlane(visible: boolean): void {
    this.isFloorShown = visible;
    if (this.floor) this.floor.visible = visible;
    this.redraw();
  }

  addThree3D(): void {
    this.three3D ??= new AxesHelper(AXES);
    this.scene.add(this.three3D);
    this.redraw();
  }

  remove3D(): void {
    if (!this.three3D?.parent) return;
    this.three3D.removeFromParent();
    this.redraw();
  }

  /** Tries another picture on all bars that have the colour of the outer frames; "a" is the face indoors. */
  async changeImage(url: string, side: string): Promise<void> {
    const { model } = this;
    const tried: TriedColour = { url, surfaces: [] };
    const before = this.tried.get(side);
    this.tried.set(side, { url, surfaces: before?.surfaces ?? [] });
    const map = await new TextureLoader().loadAsync(url);
    // Another one has been chosen since, or the model is gone.
    if (!model || this.model !== model || this.tried.get(side)?.url !== url) return map.dispose();
    map.flipY = false;
    map.wrapS = map.wrapT = RepeatWrapping;
    map.colorSpace = SRGBColorSpace;
    map.anisotropy = 8;
    const bars = model.profiles.filter((bar) => bar.color === side);
    const colours = new Set(bars.filter(({ code }) => code === PartCode.SECTION_FRAME).map(({ mat }) => mat));
    for (const mat of colours) {
      if (!mat?.standardMat) continue;
      // On a copy: other models share the surface itself.
      const surface = mat.standardMat.clone();
      surface.map = map;
      tried.surfaces.push(surface);
      for (const bar of bars) if (bar.mat === mat) bar.material = surface;
    }
    this.forget(side);
    this.tried.set(side, tried);
    this.redraw();
  }

  private forget(side: string): void {
    for (const surface of this.tried.get(side)?.surfaces ?? []) {
      surface.map?.dispose();
      surface.dispose();
    }
    this.tried.delete(side);
  }

  /** Once for all that changes before the next display frame. */
  redraw(): void {
    this.frame ||= requestAnimationFrame((now) => {
      this.frame = 0;
      this.draw();
      if (this.model) this.shades.draw(this.scene, this.camera, now);
    });
  }

  /** At once, with all details. */
  render(): void {
    this.draw();
    this.shades.drawAll(this.scene, this.camera);
  }

  private draw(): void {
    const { camera, directLight, renderer, scene } = this;
    // Sashes that open and parts that move away stay in the picture. In a photo, nothing may move by itself.
    if (!this.isMoved && this.isFloorShown) this.frameModel();
    if (this.model && this.isFloorShown) this.shadow.follow(this.model);
    // The light comes from the viewer, over their shoulder.
    directLight.position.set(3, 5, 0).applyQuaternion(camera.quaternion).add(camera.position);
    renderer.render(scene, camera);
    if (this.model && !performance.getEntriesByName(SHOWN).length) performance.mark(SHOWN);
  }

  dispose(): void {
    this.removeModel();
    this.orbit.dispose();
    this.daylight.dispose();
    this.shades.dispose();
    this.three3D?.dispose();
    this.renderer.dispose();
  }
}

/** From the middle outwards. */
function fade(inner: string, outer: string): CanvasTexture {
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = 256;
  const context = canvas.getContext('2d')!;
  const shade = context.createRadialGradient(128, 128, 0, 128, 128, 128);
  shade.addColorStop(0, inner);
  shade.addColorStop(1, outer);
  context.fillStyle = shade;
  context.fillRect(0, 0, 256, 256);
  return new CanvasTexture(canvas);
}
