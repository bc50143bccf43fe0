import { NoInstance } from '@edit/framework/core/NoInstance';
import { Box3, type Object3D, Vector3 } from 'three';

/** What a node covers, in the coordinates of the scene. */
export class D3ViewUtil extends NoInstance {
  /** The middle. */
  static getOffsetVector3(node: Object3D): Vector3 {
    return new Box3().setFromObject(node).getCenter(new Vector3());
  }

  static getBoxSize(node: Object3D): Vector3 {
    return new Box3().setFromObject(node).getSize(new Vector3());
  }

  /** The scale at which its longest side has the size; 0 when it covers nothing. */
  static getFitScale(node: Object3D, size: number): number {
    const longest = Math.max(...D3ViewUtil.getBoxSize(node).toArray());
    return longest > 0 ? size / longest : 0;
  }
}
