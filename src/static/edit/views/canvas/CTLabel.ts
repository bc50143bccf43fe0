import { type Container, Text, TextStyle } from 'pixi.js';
import { displayObject, scaling } from './displayObject';

/** Faces whose digits go with their Chinese characters; the systems have one each. */
const FAMILIES = [
  'PingFang SC',
  'HarmonyOS Sans SC',
  'MiSans',
  'Microsoft YaHei',
  'Noto Sans SC',
  'Noto Sans CJK SC',
  'sans-serif',
];
/** Width of the outline, as a share of the size. */
const OUTLINE = 0.2;
/** How much smaller or larger a text may be shown than it was drawn while the view moves. */
const MOVING = 1.5;

/** A text. It is drawn at the size that it has on the screen, so that it stays sharp. */
export class CTLabel extends displayObject(Text) {
  /** While the view zooms, texts are only stretched. */
  static zooming = false;
  private static picture: { readonly object: Container; readonly density: number } | null = null;
  /** Labels that are to be drawn anew, and at which scale. */
  private static readonly stretched = new Map<CTLabel, number>();
  /** Labels of one look share their style. */
  private static readonly styles = new Map<string, TextStyle>();

  // What it was last made sharp for.
  private density = 0;
  private scaled = -1;
  private look = { textColor: 0x000000, size: 20, bold: false, stroke: 0xffffff, wordWrap: false, wrapWidth: 100 };
  /** Only kept to be read: the drawing has one family, and outlines go by the size. */
  font = 'Arial';
  strokeThickness = 20;
  background = true;

  constructor(text = '') {
    super({ text, roundPixels: true, resolution: 1 });
    this.redraw();
    this.staySharp(true);
  }

  /** Lets the labels on an object look after their sharpness whenever they are painted. @param on not while it is hidden */
  static watch(object: Container, on: boolean): void {
    if (object instanceof CTLabel) object.staySharp(on);
    else for (const child of object.children) CTLabel.watch(child, on);
  }

  redraw(): void {
    const { textColor, size, bold, stroke, wordWrap, wrapWidth } = this.look;
    const key = [textColor, size, bold, stroke, wordWrap && wrapWidth].join();
    let style = CTLabel.styles.get(key);
    if (!style) {
      style = new TextStyle({
        fontFamily: FAMILIES,
        fontSize: size,
        fontWeight: bold ? 'bolder' : 'normal',
        fill: textColor,
        stroke: { color: stroke, width: OUTLINE * size, join: 'round' },
        wordWrap,
        wordWrapWidth: wrapWidth,
        breakWords: true, // Chinese has no blanks to break at
      });
      CTLabel.styles.set(key, style);
    }
    this.style = style;
    // A shared style never changes. Listening to it would only keep every label ever made.
    style.off('update', this.onViewUpdate, this);
  }

  private restyle(change: Partial<typeof this.look>): void {
    const look = { ...this.look, ...change };
    if (Object.keys(change).every((key) => look[key as keyof typeof look] === this.look[key as keyof typeof look]))
      return;
    this.look = look;
    this.redraw();
  }

  private staySharp(on: boolean): void {
    this.scaled = -1;
    this.onRender = on ? ({ resolution }) => this.sharpen(resolution) : null;
  }

  private sharpen(density: number): void {
    if (this.scaled === scaling.changes && this.density === density) return;
    this.scaled = scaling.changes;
    this.density = density;
    const { picture } = CTLabel;
    let scale = Math.abs(this.scale.x) * (picture?.density ?? density);
    for (let each = this.parent; each && each !== picture?.object; each = each.parent) scale *= Math.abs(each.scale.x);
    if (!scale || scale === this.resolution) return;
    const change = Math.max(scale / this.resolution, this.resolution / scale);
    if (CTLabel.zooming && !picture && change < MOVING) CTLabel.stretched.set(this, scale);
    else this.resolution = scale;
  }

  /**
   * Lets texts be as sharp as a picture of the object asks for, while it is drawn.
   * @param density pixels of the picture in one unit of the object
   */
  static drawFor(object: Container, density: number, draw: () => void): void {
    CTLabel.picture = { object, density };
    scaling.changes++;
    try {
      draw();
    } finally {
      CTLabel.picture = null;
      scaling.changes++;
    }
  }

  /** To be called once the view rests. */
  static settle(): void {
    CTLabel.zooming = false;
    for (const [label, scale] of CTLabel.stretched) if (!label.destroyed) label.resolution = scale;
    CTLabel.stretched.clear();
  }

  get textColor(): number {
    return this.look.textColor;
  }

  set textColor(textColor: number) {
    this.restyle({ textColor });
  }

  get size(): number {
    return this.look.size;
  }

  set size(size: number) {
    this.restyle({ size });
  }

  get bold(): boolean {
    return this.look.bold;
  }

  set bold(bold: boolean) {
    this.restyle({ bold });
  }

  /** Colour of the outline. */
  get stroke(): number {
    return this.look.stroke;
  }

  set stroke(stroke: number) {
    this.restyle({ stroke });
  }

  get wordWrap(): boolean {
    return this.look.wordWrap;
  }

  set wordWrap(wordWrap: boolean) {
    this.restyle({ wordWrap });
  }

  /** Breaks lines at this width. */
  wrap(wrapWidth: number): void {
    this.restyle({ wordWrap: true, wrapWidth });
  }
}
