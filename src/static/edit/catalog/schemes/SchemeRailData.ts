import { SchemeType } from '@edit/codes/SchemeType';
import { num, record, text } from '@edit/framework/records/record';
import { SchemeData } from './SchemeData';

/** A built-in layout of the rails that divide a sash's fill. */
export class SchemeRailData extends record(SchemeData, {
  label: text('label'),
  numRails: num('numRails', 1),
  /** A RailShape. */
  shape: text('shape'),
}) {
  declare private picture: unknown;

  protected override __initProp(): void {
    super.__initProp();
    this.picture ??= null;
  }

  override get code(): string {
    return SchemeType.RAIL;
  }

  override get number(): string {
    return '';
  }

  /** Not stored. */
  override get image(): unknown {
    return this.picture;
  }

  override set image(value: unknown) {
    this.picture = value;
  }
}
