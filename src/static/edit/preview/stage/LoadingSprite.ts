/*
 * Paints a disc with two lines of text on a canvas and shows it as a sprite that faces the camera.
 * Canvas, texture and material are made once; each update repaints the same canvas and marks the
 * texture for upload. The picture changes only with the next rendered frame, which the caller has
 * to request.
 */
import { CanvasTexture, Group, Sprite, SpriteMaterial, SRGBColorSpace } from 'three';

const SIZE = 512;

/** A disc in the middle of the stage that says how far a model has come. */
export class LoadingSprite extends Group {
  private readonly canvas = document.createElement('canvas');
  private readonly texture: CanvasTexture;
  private readonly material: SpriteMaterial;

  constructor() {
    super();
    this.canvas.width = this.canvas.height = SIZE;
    this.texture = new CanvasTexture(this.canvas);
    this.texture.colorSpace = SRGBColorSpace;
    // It has the same size however far away the camera is, and stands before everything.
    this.material = new SpriteMaterial({
      map: this.texture,
      transparent: true,
      sizeAttenuation: false,
      depthTest: false,
      toneMapped: false,
    });
    const sprite = new Sprite(this.material);
    // Without attenuation this is the size at distance 1: 0.3 / (2 · tan 37.5°), about a fifth of
    // the view's height at a 75° field of view.
    sprite.scale.setScalar(0.3);
    // Skipping the depth test only helps if the disc is also drawn last, after panes with order 1.
    sprite.renderOrder = 10;
    this.add(sprite);
  }

  update(label: string, value: string, colour = '#409EFF'): void {
    const context = this.canvas.getContext('2d')!;
    const middle = SIZE / 2;
    context.clearRect(0, 0, SIZE, SIZE);
    context.fillStyle = colour;
    context.beginPath();
    context.arc(middle, middle, middle, 0, Math.PI * 2);
    context.fill();

    // A canvas doesn't inherit the page's font.
    const family = getComputedStyle(document.body).fontFamily;
    context.fillStyle = '#ffffff';
    context.textAlign = 'center';
    context.textBaseline = 'middle';
    context.font = `bold ${SIZE / 6}px ${family}`;
    context.fillText(label, middle, SIZE * 0.4);
    context.font = `bold ${SIZE / 4}px ${family}`;
    context.fillText(value, middle, SIZE * 0.7);
    this.texture.needsUpdate = true;
    this.material.needsUpdate = true;
  }
}
