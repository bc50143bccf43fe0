/*
 * Holds the texts of a supplier and offers its name and id as `label` and `value`, the pair that
 * makes up a choice.
 */
import { record, text } from '@edit/framework/records/record';
import { VO } from '@edit/framework/records/VO';

/** A supplier of profiles. */
export class VenderData extends record(VO, {
  venderid: text('venderid'),
  vendercode: text('vendercode'),
  vender: text('vender'),
  vender_type: text('vender_type'),
  store_id: text('store_id'),
}) {
  declare indexId: number;
  declare num: number;

  constructor(raw?: object | string | null, rootName = 'vender') {
    super(raw, rootName);
  }

  protected override __initProp(): void {
    super.__initProp();
    // The count decides for both fields: if it is set and not 0, the index stays as it is too;
    // otherwise they start at 0 and 1.
    if (this.num) return;
    this.indexId = 0;
    this.num = 1;
  }

  get label(): string {
    return this.vender;
  }

  get value(): string {
    return this.venderid;
  }
}
