/*
 * Reads four texts under the root name `repeat`; `location` is only declared as a type and gets no
 * value here.
 */
import { record, text } from '@edit/framework/records/record';
import { VO } from '@edit/framework/records/VO';

/** A layout that exists already. */
export class RepeatData extends record(VO, {
  type: text('type'),
  exisid: text('exisid'),
  saveid: text('saveid'),
  image: text('image'),
}) {
  declare location: unknown;

  constructor(raw?: object | string | null) {
    super(raw, 'repeat');
  }
}
