/*
 * Holds the texts of a profile together with a count and an index for the chooser.
 */
import { record, text } from '@edit/framework/records/record';
import { VO } from '@edit/framework/records/VO';

/** A profile as a chooser lists it. */
export class SelectorData extends record(VO, {
  materiel_img: text('materiel_img'),
  materiel_id: text('materiel_id'),
  materiel_name: text('materiel_name'),
  codenum: text('codenum'),
  materiel_type: text('materiel_type'),
}) {
  declare num: number;
  declare indexId: number;

  protected override __initProp(): void {
    super.__initProp();
    // A value that is already set stays, even 0; only null or undefined gives way to the default.
    this.num ??= 1;
    this.indexId ??= 0;
  }
}
