import { BaseData } from '@edit/framework/records/BaseData';
import { num, record, text } from '@edit/framework/records/record';

/** A named line across a bar profile's cross-section, where bars are placed and cut. */
export class AssistData extends record(BaseData, {
  /** A code of the base lines, "XQS" for one. */
  code: text('wiringcode'),
  label: text('wiringname'),
  /** From the section's origin along its x axis, in mm. */
  offset: num('wiringoffset', 0),
}) {
  constructor(raw?: object | string | null) {
    super(raw, 'assist');
  }
}
