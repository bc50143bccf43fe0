import {
  AmbientLight,
  AxesHelper,
  type Material,
  MeshStandardMaterial,
  Object3D,
  PerspectiveCamera,
  Scene,
  WebGLRenderer,
} from 'three';
import { OrbitControls } from 'three/addons/controls/OrbitControls.js';
import { Daylight } from '@edit/model3d/surfaces/Daylight';
import { dressMaterial, isFixed } from '@edit/model3d/surfaces/dressMaterial';
import { JointShades } from '@edit/model3d/surfaces/JointShades';
import { type SurfaceType, surfaceTypeOf } from '@edit/model3d/surfaces/SurfaceType';
import { previewBus } from '../PreviewEventBus';
import { Effect } from './Effect';
import { FineLoader } from './FineLoader';
import { FocusLight } from './FocusLight';
import { MaterialMaps } from './MaterialMaps';
import { PreviewUtil } from './PreviewUtil';
import { Tweens } from './Tweens';

export interface StageParam {
  ambient: number;
  directional: number;
  roughness: number;
  metalness: number;
}

interface Size {
  width: number;
  height: number;
}

/** The longest side of every model on the stage. */
const MODEL_SIZE = 10;
const DISTANCE = 12;
const MODEL = 'load_scene';
/** Marks in the page's timeline when its visitor first sees a model. */
const SHOWN = 'model-shown';
/** What a model takes at most of the space above the button. */
const FILLED = { width: 0.86, height: 0.84 };
const CLOSEST = 2.4;

/** The button and the space around it, in pixels from the lower side of the page. */
const footOf = (height: number): number => 72 + 0.05 * height;

/** The 3D view of the page: one model that can be turned, with its light, and the movements of its sashes. */
export class PreviewStage {
  size: Size;
  readonly scene = new Scene();
  readonly camera: PerspectiveCamera;
  readonly renderer: WebGLRenderer;
  readonly orbit: OrbitControls;
  readonly focusLight = new FocusLight(0xffffff, 0.4);
  readonly fineLoader: FineLoader;
  readonly effect: Effect;
  readonly components: MaterialMaps;
  /** Holds the model that is shown. */
  aim: Object3D | null = null;
  roughness = 0.35;
  metalness = 0.36;

  private readonly tweens = new Tweens();
  private readonly ends: (() => void)[] = [];
  private readonly surfaces = new Map<Material, SurfaceType>();
  private readonly shades: JointShades;
  private frame = 0;

  constructor(readonly canvas: HTMLCanvasElement) {
    this.components = new MaterialMaps(this.refresh);
    this.size = this.getStageSize(false);
    this.camera = new PerspectiveCamera(75, this.size.width / this.size.height, 0.1, 2400);
    this.renderer = new WebGLRenderer({ canvas, antialias: true, alpha: true });
    this.renderer.setClearColor(0xe3e3e3, 0.9);
    this.shades = new JointShades(this.renderer, this.refresh);
    const daylight = new Daylight(this.renderer);
    this.scene.environment = daylight.texture;

    this.orbit = new OrbitControls(this.camera, canvas);
    this.orbit.addEventListener('change', this.refresh);
    this.fineLoader = new FineLoader(this.refresh);
    this.scene.add(this.focusLight, this.fineLoader);
    this.effect = new Effect(this.tweens);
    this.addLights();
    if (window.location.search.includes('debug=1')) this.addAxis();
    this.resetCamera();
    this.onResize();

    window.addEventListener('resize', this.onResize);
    // Phones take the graphics card away from pages that are not looked at.
    canvas.addEventListener('webglcontextrestored', this.refresh);
    const subscriptions = [
      previewBus.on('changeColor', (url, sub) => this.changeMap(url, sub)),
      previewBus.on('play', () => this.playAnimate()),
      previewBus.on('param', (name, value) => this.setParam(name, value)),
    ];
    this.ends.push(
      () => window.removeEventListener('resize', this.onResize),
      () => canvas.removeEventListener('webglcontextrestored', this.refresh),
      () => subscriptions.forEach((subscription) => subscription.destory()),
      () => this.removeModel(),
      () => cancelAnimationFrame(this.frame),
      () => this.orbit.dispose(),
      () => this.shades.dispose(),
      () => daylight.dispose(),
      () => this.renderer.dispose(),
    );
  }

  /**
   * Shows the model at an address.
   * @returns false when it can't be had, which the user has been told then
   */
  async setup(param: StageParam, url: string): Promise<boolean> {
    this.removeModel();
    const loading = this.fineLoader.start(url, (root) => {
      this.effect.init(PreviewUtil.getLink(url).replace(/\.(glb|zip|3ds)/i, '.animation'), this.scene);
      this.fitModel(root);
      this.resetCamera();
      previewBus.emit('modelLoaded');
    });
    this.setAmbient(param.ambient);
    this.setDirectional(param.directional);
    this.setMetalness(param.metalness);
    this.setRoughness(param.roughness);
    return loading;
  }

  /** Puts the model upright into the middle, as large as all others. */
  fitModel(root: Object3D): void {
    let top = root;
    let facing: unknown;
    while (top.children.length === 1) {
      top = top.children[0]!;
      facing ??= top.userData.facing;
    }
    top.position.set(0, 0, 0);
    top.scale.multiplyScalar(PreviewUtil.getFitScale(top, MODEL_SIZE));
    top.rotateX(-Math.PI / 2);
    // A bay is looked at from the room, not at one of its sides.
    if (Number.isFinite(facing)) top.rotateZ(-(facing as number));
    top.name = MODEL;

    const wrapper = new Object3D();
    wrapper.add(top);
    this.scene.add(wrapper);
    wrapper.position.sub(PreviewUtil.getOffsetVector3(wrapper));
    this.aim = wrapper;
    this.dress(top);
    this.resetName(this.scene);
    this.initMaterials(top);
    this.frameModel();
    this.refresh();
  }

  /** Cuts what the export puts behind the names of parts. */
  resetName(node: Object3D): void {
    node.traverse((each) => (each.name = each.name.split('-')[0]!));
  }

  initMaterials(model: Object3D): void {
    this.components.initMap(PreviewUtil.getAllMaterial(model));
  }

  setAmbient(value: number): void {
    (this.scene.getObjectByName('ambient') as AmbientLight).intensity = value;
    this.refresh();
  }

  setDirectional(value: number): void {
    this.focusLight.intensity = value;
    this.refresh();
  }

  setRoughness(value: number): void {
    this.roughness = value;
    this.setCoating();
  }

  setMetalness(value: number): void {
    this.metalness = value;
    this.setCoating();
  }

  playAnimate(): void {
    this.effect.play();
    this.refresh();
  }

  changeMap(url: string, sub: boolean): void {
    this.components.changeMap(url, sub);
  }

  /** The part of the page that a model is fitted to: all of it, or a square in the middle of an upright one. */
  getStageSize(scaled: boolean): Size {
    const { devicePixelRatio, innerHeight, innerWidth } = window;
    const ratio = scaled ? Math.min(devicePixelRatio, 2) : 1;
    const height = innerWidth > innerHeight ? innerHeight : innerWidth;
    return { width: innerWidth * ratio, height: height * ratio };
  }

  /** The canvas fills the page; whatever lies beside the stage shows more of the same scene. */
  readonly onResize = (): void => {
    this.size = this.getStageSize(true);
    const { innerHeight, innerWidth } = window;
    const { height, width } = this.getStageSize(false);
    this.renderer.setPixelRatio(this.size.width / width);
    this.renderer.setSize(innerWidth, innerHeight);
    this.camera.aspect = width / height;
    const top = (height - innerHeight + footOf(innerHeight)) / 2;
    this.camera.setViewOffset(width, height, 0, top, innerWidth, innerHeight);
    this.frameModel();
    this.refresh();
  };

  /** Draws one frame, and the next as long as something moves: a still model costs nothing. */
  readonly animate = (now: number): void => {
    this.frame = 0;
    this.tweens.update(now);
    this.effect.update();
    this.focusLight.update(this.camera);
    this.renderer.render(this.scene, this.camera);
    this.detail(now);
    if (this.tweens.isRunning) this.refresh();
  };

  addAxis(): void {
    this.scene.add(new AxesHelper(10));
  }

  addLights(): void {
    const light = new AmbientLight(0xffffff, 1);
    light.name = 'ambient';
    this.scene.add(light);
  }

  /** Lets go of the canvas and everything that was made for it. */
  free(): void {
    for (const end of this.ends) end();
  }

  readonly refresh = (): void => {
    this.frame ||= requestAnimationFrame(this.animate);
  };

  private detail(now: number): void {
    if (!this.aim) return;
    if (!performance.getEntriesByName(SHOWN).length) performance.mark(SHOWN);
    this.shades.draw(this.scene, this.camera, now);
  }

  private setParam(name: string, value: number): void {
    if (name === 'ambient') this.setAmbient(value);
    if (name === 'directional') this.setDirectional(value);
    if (name === 'metalness') this.setMetalness(value);
    if (name === 'roughness') this.setRoughness(value);
  }

  private resetCamera(): void {
    this.camera.position.set(0, 0, DISTANCE);
    this.orbit.target.set(0, 0, 0);
    this.orbit.update();
  }

  /** Zooms until the model fills the page: from where the camera stands, it would be lost in the middle. */
  private frameModel(): void {
    this.camera.zoom = 1;
    if (this.aim) {
      const size = PreviewUtil.getBoxSize(this.aim);
      const { innerHeight, innerWidth } = window;
      // Pixels of a unit at the face of the model that is nearest to the viewer.
      const seen = 2 * Math.tan((this.camera.fov * Math.PI) / 360) * (DISTANCE - size.z / 2);
      const unit = this.getStageSize(false).height / seen;
      const fit = Math.min(
        (innerWidth * FILLED.width) / (size.x * unit),
        ((innerHeight - footOf(innerHeight)) * FILLED.height) / (size.y * unit),
      );
      this.camera.zoom = Math.min(Math.max(fit, 1), CLOSEST);
    }
    this.camera.updateProjectionMatrix();
  }

  private dress(model: Object3D): void {
    for (const mesh of PreviewUtil.getMeshes(model)) {
      for (const material of [mesh.material].flat()) {
        const map = 'map' in material ? (material.map as { userData: { address?: string } } | null) : null;
        const type = surfaceTypeOf(map?.userData.address ?? '', mesh.name);
        this.surfaces.set(material, type);
        dressMaterial(material, type);
        if (!material.depthWrite) mesh.renderOrder = 1; // panes over what stands behind them
      }
    }
    this.setCoating();
  }

  /** Roughness and metalness of all surfaces that have none of their own. */
  private setCoating(): void {
    for (const [material, type] of this.surfaces) {
      if (isFixed(type) || !(material instanceof MeshStandardMaterial)) continue;
      material.roughness = this.roughness;
      material.metalness = this.metalness;
    }
    this.refresh();
  }

  /** Its memory on the graphics card is given back as well. */
  private removeModel(): void {
    this.effect.free();
    this.components.free();
    this.surfaces.clear();
    const { aim } = this;
    this.aim = null;
    if (!aim) return;
    aim.removeFromParent();
    for (const { geometry, material } of PreviewUtil.getMeshes(aim)) {
      geometry.dispose();
      for (const each of [material].flat()) {
        for (const value of Object.values(each)) if (value?.isTexture) value.dispose();
        each.dispose();
      }
    }
    this.frameModel();
  }
}
