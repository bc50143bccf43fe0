import { type Camera, DirectionalLight } from 'three';
import { PreviewUtil } from './PreviewUtil';

/** Shines from where the viewer stands, so that whatever they turn to is lit. */
export class FocusLight extends DirectionalLight {
  far = 100;

  update(camera: Camera): void {
    this.position.copy(camera.position);
    this.rotation.copy(camera.rotation);
    this.position.copy(PreviewUtil.farAway(this.position, this.far));
  }
}
