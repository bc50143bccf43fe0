/*
 * Keeps the wording, place and index of a remark and finds the opening leaf it belongs to through
 * `leafID`, which `PartUtil.retrieveData` looks up among parts with the leaf code.
 */
import { PartCode } from '@edit/codes/PartCode';
import { link, num, record, text } from '@edit/framework/records/record';
import { PartUtil } from '../parts/PartUtil';
import { TextData } from './TextData';

/** Remark on an opening leaf. */
export class PartTextLeafData extends record(TextData, {
  type: text('type'),
  label: text('label'),
  x: num('x', 0),
  y: num('y', 0),
  index: num('index', 0),
  leafID: text('leafID'),
  leaf: link('leafID', (id) => PartUtil.retrieveData(id, PartCode.LEAF)),
}) {
  constructor(raw?: object | string | null, rootName = 'leaf') {
    super(raw, rootName);
  }

  override get code(): string {
    return 'leafText';
  }
}
