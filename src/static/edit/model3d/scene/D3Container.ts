import { inEditor } from '@edit/framework/registries/inEditor';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Group, type Object3D } from 'three';
import type { PartLayout } from '../geometry/ModelPart';

/** A part of the model that holds others: a frame, sash, mullion or post. */
export class D3Container extends inEditor(Group) {
  /** Id and kind of the part. */
  uid = '';
  code = '';
  /** The frame that the part belongs to. */
  frameID = '';

  free(): void {}
}

/** Turns a node about its own axes, X first, and puts it in its place. */
export function placeNode(node: Object3D, { rotationX, rotationY, rotationZ, x, y, z }: PartLayout): void {
  if (rotationX) node.rotateX(MathUtil.angleToRadian(rotationX));
  if (rotationY) node.rotateY(MathUtil.angleToRadian(rotationY));
  if (rotationZ) node.rotateZ(MathUtil.angleToRadian(rotationZ));
  node.position.set(x ?? node.position.x, y ?? node.position.y, z ?? node.position.z);
  node.updateMatrix();
}
