/** What the helpers need of a 4x4 transform; the 3D renderer's own matrix fits. */
export interface Matrix4Like {
  /** Column by column. */
  elements: number[];
}

export class Matrix4 implements Matrix4Like {
  constructor(public elements = [1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1]) {}
}
