import { Matrix4 } from '@edit/geometry/space/Matrix4';
import { BarUtil } from '../geometry/BarUtil';
import type { PartLayout } from '../geometry/ModelPart';
import { product } from '@edit/geometry/space/transforms';

/** Where a part of an exported model stands. */
export class D3Node {
  /** From the part's own coordinates to those of the whole model. */
  readonly toGlobal: Matrix4;

  constructor(layout: PartLayout, parent: D3Node | null = null) {
    const { elements } = BarUtil.layoutMatrix(layout);
    this.toGlobal = new Matrix4(parent ? product(parent.toGlobal.elements, elements) : elements);
  }
}
