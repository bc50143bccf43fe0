import { D3ExportBucket } from './D3ExportBucket';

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
  frameID = '';
  openMode = 0;
  animation: unknown[] | null = null;
  /** Its place in the layout tree. */
  node: unknown = null;
  parts: unknown[] = [];
  main = new D3ExportBucket();
  metals: D3ExportMetalSet[] = [];
}

/** One hardware item. */
export class D3ExportMetalSet {
  /** The record of the hardware's model. */
  data: unknown = null;
  /** Name of the mesh that is the handle. */
  handle = '';
  matrix: unknown = null;
  meshs: unknown[] = [];
}
