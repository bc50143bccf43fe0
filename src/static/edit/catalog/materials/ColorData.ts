import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { BaseData } from '@edit/framework/records/BaseData';
import { Journal } from '@edit/framework/records/Journal';
import { link, record, text } from '@edit/framework/records/record';
import { ColorUtil } from './ColorUtil';
import { MaterialUtil } from './MaterialUtil';

type Side = 'A' | 'B' | 'Z';

/** The colours of a frame or corner post: a indoors, b outdoors, z a third one. */
export class ColorData extends record(BaseData, {
  aID: text('aID'),
  bID: text('bID'),
  zID: text('zID'),
  a: link('aID', (id) => MaterialUtil.retrieveData(id)),
  b: link('bID', (id) => MaterialUtil.retrieveData(id)),
  z: link('zID', (id) => MaterialUtil.retrieveData(id)),
}) {
  /** The part that owns the set and says which colours show. */
  declare host: PartFrameData | PartCornerData | null;
  /** Sides whose colour is no longer offered. */
  declare private invalid: Set<Side>;

  constructor(raw?: object | string | null) {
    super(raw, 'color');
  }

  protected override __initProp(): void {
    super.__initProp();
    this.host ??= null;
    this.invalid ??= new Set();
  }

  override written(): void {
    this.host?.written('colors');
  }

  get c(): null {
    return null;
  }

  /** Of the colours that show; "1" stands for a place without one. */
  get ids(): string {
    return ColorUtil.getColorArr(this)
      .map((color) => color?.id ?? '1')
      .join(',');
  }

  get lables(): string {
    return ColorUtil.getColorArr(this)
      .map((color) => color?.label ?? '光身料')
      .join('-');
  }

  get colorInvalidA(): boolean {
    return this.invalid.has('A');
  }

  set colorInvalidA(value: boolean) {
    this.mark('A', value);
  }

  get colorInvalidB(): boolean {
    return this.invalid.has('B');
  }

  set colorInvalidB(value: boolean) {
    this.mark('B', value);
  }

  get colorInvalidZ(): boolean {
    return this.invalid.has('Z');
  }

  set colorInvalidZ(value: boolean) {
    this.mark('Z', value);
  }

  private mark(side: Side, value: boolean): void {
    const write = (on: boolean) => (): void => {
      if (on) this.invalid.add(side);
      else this.invalid.delete(side);
      this.written();
    };
    if (value !== this.invalid.has(side)) Journal.write(write(value), write(!value), null);
  }

  protected override cloneAttributes(target: this): this {
    super.cloneAttributes(target);
    target.host = this.host;
    return target;
  }
}
