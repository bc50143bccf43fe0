import { Box3, type Material, MathUtils, Matrix4, Mesh, type Object3D, type Texture, Vector3 } from 'three';
import { readHosts } from '@phone/settings/hosts';
import { getQueryString } from '../query';

type Textured = Material & { map: Texture };

let pending: ReturnType<typeof setTimeout> | undefined;

export abstract class PreviewUtil {
  static readonly getQueryString = getQueryString;

  /** The middle of what is seen of a node, in the world. */
  static getOffsetVector3(node: Object3D): Vector3 {
    return new Box3().setFromObject(node).getCenter(new Vector3());
  }

  static getBoxSize(node: Object3D): Vector3 {
    return new Box3().setFromObject(node).getSize(new Vector3());
  }

  /** The factor that brings the longest side of a node to a size; 1 for a node without any. */
  static getFitScale(node: Object3D, size: number): number {
    const longest = Math.max(...PreviewUtil.getBoxSize(node).toArray());
    return longest > 0 && Number.isFinite(longest) ? size / longest : 1;
  }

  /** Folder, with its closing slash, and file name. */
  static getUrlPath(url: string): { path: string; name: string } {
    const link = PreviewUtil.getLink(url);
    const at = link.lastIndexOf('/') + 1;
    return { path: link.slice(0, at), name: link.slice(at) };
  }

  static getLink(url: string): string {
    if (/https?:/.test(url)) return url;
    return readHosts().modelHost + url.replace(/^\/+/, '');
  }

  static getMeshes(root: Object3D): Mesh[] {
    const meshes: Mesh[] = [];
    root.traverse((node) => {
      if (node instanceof Mesh) meshes.push(node);
    });
    return meshes;
  }

  /** Those with a texture, mesh by mesh. */
  static getAllMaterial(root: Object3D): Textured[] {
    return PreviewUtil.getMeshes(root)
      .flatMap(({ material }) => material)
      .filter((material): material is Textured => 'map' in material && material.map !== null);
  }

  /** The text at an address; nothing when it can't be had. */
  static loadData(
    url: string,
    completion: (text?: string) => void,
    progress?: (percent: number) => void,
  ): XMLHttpRequest {
    const request = new XMLHttpRequest();
    request.open('GET', url);
    request.onprogress = ({ lengthComputable, loaded, total }) => {
      if (lengthComputable) progress?.(Math.floor((loaded / total) * 100));
    };
    request.onloadend = () => {
      if (request.status === 200) return completion(request.responseText);
      console.warn('加载数据失败');
      completion();
    };
    request.send();
    return request;
  }

  /** Turns a node about an axis through a point, all in the coordinates of its parent. */
  static rotateOnAxis(node: Object3D, pivot: Vector3, axis: Vector3, degrees: number): void {
    const turn = new Matrix4().makeRotationAxis(axis, MathUtils.degToRad(degrees));
    const back = new Matrix4().makeTranslation(pivot.clone().negate());
    node.applyMatrix4(new Matrix4().makeTranslation(pivot).multiply(turn).multiply(back));
  }

  /** A vector of the same direction and the given length; the one passed in is normalised. */
  static farAway(vector: Vector3, distance: number): Vector3 {
    return vector.normalize().clone().multiplyScalar(distance);
  }

  /** There is one timer for all callers: only the last one's call is made. */
  static delayCallback(callback: () => void, ms = 120): void {
    clearTimeout(pending);
    pending = setTimeout(callback, ms);
  }
}
