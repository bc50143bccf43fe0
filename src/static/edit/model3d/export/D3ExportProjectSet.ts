import type { D3MetalData } from '@edit/catalog/materials/D3MetalData';
import type { Matrix4Like } from '@edit/geometry/space/Matrix4';
import type { ModelPart } from '../geometry/ModelPart';
import { D3ExportBucket } from './D3ExportBucket';
import type { D3Node } from './D3Node';

/** What the 3D export builds, in a tree that mirrors the design. */
export class D3ExportProjectSet {
  frames: D3ExportFrameSet[] = [];
  corners: D3ExportCornerSet[] = [];
  walls: D3ExportWallSet[] = [];
  rigupWalls: D3ExportWallSet[] = [];
  balconyWalls: D3ExportWallSet[] = [];
}

export class D3ExportWallSet {
  main = new D3ExportBucket();
}

export class D3ExportCornerSet {
  main = new D3ExportBucket();
}

export class D3ExportFrameSet {
  /** Profiles of frame and sashes. */
  main = new D3ExportBucket();
  /** Horizontal mullions. */
  stickHT = new D3ExportBucket();
  /** Vertical mullions. */
  stickST = new D3ExportBucket();
  sill = new D3ExportBucket();
  leafs: D3ExportLeafSet[] = [];
}

export class D3ExportLeafSet {
  transfers: D3ExportBucket[] = [];
  fanBrights: D3ExportFanBrightSet[] = [];
  fanActives: D3ExportFanActiveSet[] = [];
}

/** A fixed sash. */
export class D3ExportFanBrightSet {
  main = new D3ExportBucket();
  metals: D3ExportMetalSet[] = [];
}

/** An opening sash. */
export class D3ExportFanActiveSet {
  main = new D3ExportBucket();
  metals: D3ExportMetalSet[] = [];
  /** The names that its meshes have in the model's file. */
  parts: string[] = [];

  /** @param node of the leaf that holds it: hinges are told in its coordinates */
  constructor(
    readonly fan: ModelPart,
    readonly frameID: string,
    readonly node: D3Node,
  ) {}
}

/** One hardware item. */
export class D3ExportMetalSet {
  /** Name of the mesh that is the handle. */
  handle = '';
  /** Numbers of the meshes in the hardware's model, by their new names. */
  readonly names: string[] = [];

  constructor(
    readonly data: D3MetalData,
    /** Places the hardware's model in the whole one. */
    readonly matrix: Matrix4Like,
  ) {}
}
