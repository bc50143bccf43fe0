/*
 * Works out an offset for each movable part once per model, then slides all parts between their
 * assembled place and that offset. One number, `delta`, holds how far they are; every frame sets
 * the positions anew from it, so a movement can be turned round halfway. `free` has to be called
 * before another model takes over, as a `delta` of 1 makes `explodeParts` return at once.
 */
import type { Object3D } from 'three';
import { PartCode } from '@edit/codes/PartCode';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Vector3, type Vector3Like } from '@edit/geometry/space/Vector3';
import { Vector3DHelper } from '@edit/geometry/space/Vector3DHelper';
import type { D3ProfileMesh } from '@edit/model3d/scene/D3ProfileMesh';
import type { D3ProjectModel } from '@edit/model3d/scene/D3ProjectModel';
import { Tween } from '@edit/views/pointer/Tween';

/** How far a bar moves away from the middle, as a share of its distance from it. */
const BAR_SHARES: Readonly<Record<string, number>> = {
  [PartCode.SECTION_CORNER]: 1,
  [PartCode.SECTION_CORNER_ACCESS]: 1,
  [PartCode.SECTION_FRAME]: 0.8,
  [PartCode.SECTION_FRAME_ACCESS]: 0.8,
  [PartCode.SECTION_FAN]: 0.6,
  [PartCode.SECTION_FAN_ACCESS]: 0.6,
  [PartCode.SECTION_TRANSFER]: 0.4,
  [PartCode.SECTION_TRANSFER_ACCESS]: 0.4,
  [PartCode.SECTION_STICK]: 0.5,
  [PartCode.SECTION_STICK_ACCESS]: 0.5,
  [PartCode.SECTION_STICK_FAN]: 0.5,
  [PartCode.SECTION_STICK_FAN_ACCESS]: 0.5,
  [PartCode.SECTION_STICK_FAN_BATTEN]: 0.5,
  [PartCode.SECTION_BATTEN]: 0.5,
};
/**
 * Above 1, so a sill ends up beyond the bars: 500 from the middle, it moves by 600.
 */
const SILL_SHARE = 1.2;
const FILLS: ReadonlySet<string> = new Set([PartCode.GLASS, PartCode.YARN, PartCode.GAUZE]);

const DURATION = 600;

/**
 * `from` is a copy of the assembled position. Positions are computed from it and never from the
 * last frame, so rounding doesn't add up.
 */
interface Moved {
  readonly node: Object3D;
  readonly from: Vector3Like;
  readonly offset: Vector3Like;
}

/** Moves the parts of the 3D model apart, so that one sees how a window is put together. */
export class D3ExplodeLogic extends DWLogic {
  /** 0 assembled, 1 apart. */
  private delta = 0;
  private tween: Tween | null = null;
  private currProject: D3ProjectModel | null = null;
  private moved: readonly Moved[] = [];

  get isExploded(): boolean {
    return this.delta === 1;
  }

  explodeParts(): void {
    const { project } = this.config.threed;
    if (!project || this.isExploded) return;
    // A known model keeps its offsets. Working them out again halfway would take displaced
    // positions for the assembled ones, and the fills would scatter differently.
    if (project !== this.currProject) {
      this.currProject = project;
      this.moved = moveParts(project);
    }
    this.moveTo(1);
  }

  restoreParts(): void {
    if (this.delta) this.moveTo(0);
  }

  /** Forgets the model, whose parts stay where they are. */
  free(): void {
    this.tween?.stop();
    this.tween = this.currProject = null;
    this.delta = 0;
    this.moved = [];
  }

  private moveTo(target: number): void {
    // Two running tweens would both write `delta`.
    this.tween?.stop();
    // Starts from where the parts are now: turned back at 0.4, they are at 0.2 when progress is
    // 0.5.
    const from = this.delta;
    this.tween = new Tween((progress) => {
      this.delta = from + (target - from) * progress;
      for (const { node, from: old, offset } of this.moved) {
        const { delta } = this;
        node.position.set(old.x + offset.x * delta, old.y + offset.y * delta, old.z + offset.z * delta);
        // Three.js doesn't renew the matrix by itself for nodes whose `matrixAutoUpdate` is off.
        node.updateMatrix();
      }
      this.config.threed.redraw();
    }, DURATION);
  }
}

function moveParts(model: D3ProjectModel): Moved[] {
  // `getCenter` writes into the vector it is given; the clone keeps the model's own position
  // intact.
  const centre = model.bounds.getCenter(model.position.clone());
  const moved = (node: Object3D, offset: Vector3Like): Moved => ({ node, from: node.position.clone(), offset });
  const moveProfile = (bar: D3ProfileMesh, share: number): Moved => {
    // Outwards, across the bar.
    const direction = new Vector3(-Math.cos(bar.ry), 0, Math.sin(bar.ry));
    const { length, width, height } = bar;
    const middle = model.toModel(bar, new Vector3(0.5 * length, 0.5 * width, 0.5 * height));
    // The direction has length 1, so this factor is the way in full: with `ry` 0, a distance of
    // 500 and a share of 0.8, the bar moves by (-400, 0, 0). Height never changes.
    Vector3DHelper.scaleBy(direction, Vector3DHelper.distance(middle, centre) * share);
    return moved(bar, direction);
  };
  const { random } = Math;
  const parts = model.meshs.flatMap((mesh) => {
    if (FILLS.has(mesh.code)) {
      // Fills scatter at random, so that panes don't hide each other: y ends between -400 and 600,
      // x and z between 0 and 60. A draw of 200 with side -1 gives y = -100.
      const [x, y, side, z] = [60 * random(), 500 * random(), random() < 0.5 ? -1 : 1, 60 * random()];
      return moved(mesh, new Vector3(x, 100 + y * side, z));
    }
    const share = BAR_SHARES[mesh.code];
    // A part whose code has no share yields an empty list, which `flatMap` drops; it stays in
    // place.
    return share ? moveProfile(mesh as D3ProfileMesh, share) : [];
  });
  // Hardware drops straight down, by 100 to 700.
  const metals = model.metals.map((node) => moved(node, new Vector3(0, -(100 + 600 * random()), 0)));
  return [...parts, ...metals, ...model.windowSills.map((sill) => moveProfile(sill, SILL_SHARE))];
}
