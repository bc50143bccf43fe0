import { record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import type { MatrixLike } from '@edit/geometry/plane/Matrix';
import { SerialData } from '../graph/SerialData';

/** A picture on the sketch. */
export class PartImageData extends record(SerialData, {
  /** "1" above the design, "2" below it. */
  sourceType: text('sourceType', '1'),
}) {
  /** "image" for a bitmap, "svg" for a drawing. */
  declare type: string;
  /** Address or data of a bitmap, or the text of a drawing. */
  declare source: unknown;
  /** Places the picture. */
  declare matrix: MatrixLike | null;
  declare imageUrl: string;
  declare selected: boolean;
  declare view: object | null;

  constructor(raw?: object | string | null, rootName = 'image') {
    super(raw, rootName);
  }

  protected override __initProp(): void {
    super.__initProp();
    this.type ??= 'image';
    this.source ??= null;
    this.matrix ??= null;
    this.imageUrl ??= '';
    this.selected ??= false;
    this.view ??= null;
  }

  get code(): string {
    return 'image';
  }

  /** Empty: the plan writes the picture as its view shows it. */
  override toJSONObject(): JsonMap {
    return {};
  }
}
