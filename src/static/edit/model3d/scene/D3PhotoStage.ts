import { PartCode } from '@edit/document/codes/PartCode';
import {
  AmbientLight,
  AxesHelper,
  BoxGeometry,
  CanvasTexture,
  DirectionalLight,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  PerspectiveCamera,
  RepeatWrapping,
  Scene,
  SRGBColorSpace,
  TextureLoader,
  WebGLRenderer,
} from 'three';
import { OrbitControls } from 'three/addons/controls/OrbitControls.js';
import { Daylight } from '../surfaces/Daylight';
import { D3ProfileMesh } from './D3ProfileMesh';
import type { D3ProjectModel } from './D3ProjectModel';
import { D3ViewUtil } from './D3ViewUtil';

/** The longest side of a model on the stage. */
const MODEL_SIZE = 10;
const FLOOR_SIZE = 20;
const AXES = 10;

/** The 3D stage over the photo: one model on a floor, drawn when something has changed. */
export class D3PhotoStage {
  readonly scene = new Scene();
  readonly camera = new PerspectiveCamera(75, 1, 0.1, 10_000);
  readonly renderer: WebGLRenderer;
  readonly orbit: OrbitControls;
  private readonly directLight = new DirectionalLight(0xffffff, 1.1);
  private readonly daylight: Daylight;
  private three3D: AxesHelper | null = null;
  private floor: Mesh | null = null;
  private model: D3ProjectModel | null = null;
  /** Whether the user has moved the model from where it was fitted. */
  private isMoved = false;
  private isFloorShown = true;
  private frame = 0;

  constructor(readonly canvas: HTMLCanvasElement) {
    this.renderer = new WebGLRenderer({ canvas, antialias: true, alpha: true, preserveDrawingBuffer: true });
    this.renderer.setPixelRatio(Math.min(window.devicePixelRatio, 2));
    this.renderer.shadowMap.enabled = true;
    this.daylight = new Daylight(this.renderer);
    this.scene.environment = this.daylight.texture;
    this.scene.environmentIntensity = 0.55;
    this.orbit = new OrbitControls(this.camera, canvas);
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
    this.renderer.setSize(width, height);
    this.camera.aspect = width / height;
    this.camera.updateProjectionMatrix();
    this.redraw();
  }

  addLight(): void {
    const { directLight, scene } = this;
    directLight.castShadow = true;
    directLight.shadow.mapSize.set(1024, 1024);
    directLight.shadow.normalBias = 0.05;
    Object.assign(directLight.shadow.camera, { left: -10, right: 10, top: 10, bottom: -10, near: 2, far: 40 });
    scene.add(new AmbientLight(0xffffff, 0.35), directLight);
  }

  private resetCamera(): void {
    this.camera.position.set(0, 0, 12);
    this.camera.lookAt(0, 0, 0);
    this.orbit.target.set(0, 0, 0);
    this.orbit.update();
  }

  /** Takes the place of the model before. One that is still loading is fitted again when it is whole. */
  addModel(model: D3ProjectModel): void {
    this.removeModel();
    this.model = model;
    this.isMoved = false;
    this.scene.add(model);
    this.fit(model);
    this.resetCamera();
    void model.ready.then(() => {
      if (this.model !== model) return;
      if (!this.isMoved) this.fit(model);
      this.redraw();
    });
  }

  /** Puts the model back to where it was fitted. */
  resetModel(): void {
    this.isMoved = false;
    if (this.model) this.fit(this.model);
  }

  /** The model's z axis points up on the screen, and its middle is that of the stage. */
  private fit(model: D3ProjectModel): void {
    model.position.set(0, 0, 0);
    model.rotation.set(0, 0, 0);
    model.scale.setScalar(1);
    const scale = D3ViewUtil.getFitScale(model, MODEL_SIZE);
    if (!scale) return;
    model.scale.setScalar(scale);
    model.rotation.x = -Math.PI / 2;
    model.position.sub(D3ViewUtil.getOffsetVector3(model));
    model.updateMatrixWorld(true);
    model.traverse((node) => Object.assign(node, { castShadow: true, receiveShadow: true }));
    this.addPlane(-0.5 * D3ViewUtil.getBoxSize(model).y);
    this.redraw();
  }

  removeModel(): void {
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
      alphaMap: fade(),
      transparent: true,
    });
    const floor = new Mesh(new BoxGeometry(FLOOR_SIZE, 0.01, FLOOR_SIZE), surface);
    floor.receiveShadow = true;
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
    this.three3D?.removeFromParent();
    this.redraw();
  }

  /** Tries another picture on the bars of the outer frames; "a" is the face indoors. */
  async changeImage(url: string, side: string): Promise<void> {
    const { model } = this;
    const map = await new TextureLoader().loadAsync(url);
    if (!model || this.model !== model) return map.dispose();
    map.wrapS = map.wrapT = RepeatWrapping;
    map.colorSpace = SRGBColorSpace;
    for (const bar of this.frameBars(side)) {
      // On a copy: other models share the surface itself.
      const surface = (bar.mat?.standardMat ?? new MeshStandardMaterial()).clone();
      bar.material = Object.assign(surface, { map });
    }
    this.redraw();
  }

  /** Takes the tried pictures off again. */
  resetImages(): void {
    for (const side of ['a', 'b'])
      for (const bar of this.frameBars(side)) if (bar.mat?.standardMat) bar.material = bar.mat.standardMat;
    this.redraw();
  }

  private frameBars(side: string): D3ProfileMesh[] {
    const bars: D3ProfileMesh[] = [];
    this.model?.traverse((node: Object3D) => {
      if (node instanceof D3ProfileMesh && node.code === PartCode.SECTION_FRAME && node.color === side) bars.push(node);
    });
    return bars;
  }

  /** Once for all that changes before the next display frame. */
  redraw(): void {
    this.frame ||= requestAnimationFrame(() => {
      this.frame = 0;
      this.render();
    });
  }

  /** At once. */
  render(): void {
    // The light comes from the viewer.
    this.directLight.position.copy(this.camera.position);
    this.renderer.render(this.scene, this.camera);
  }

  dispose(): void {
    this.removeModel();
    this.orbit.dispose();
    this.daylight.dispose();
    this.floor?.geometry.dispose();
    this.three3D?.dispose();
    this.renderer.dispose();
  }
}

/** Lets the floor end softly. */
function fade(): CanvasTexture {
  const canvas = Object.assign(document.createElement('canvas'), { width: 256, height: 256 });
  const context = canvas.getContext('2d')!;
  const shade = context.createRadialGradient(128, 128, 40, 128, 128, 128);
  shade.addColorStop(0, '#fff');
  shade.addColorStop(1, '#000');
  context.fillStyle = shade;
  context.fillRect(0, 0, 256, 256);
  return new CanvasTexture(canvas);
}
