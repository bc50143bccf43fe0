/*
 * Keeps where the label of a corner post stands and whether it shows, and finds the post through
 * `cornerID`, which `PartUtil.retrieveData` looks up among parts with the corner code.
 */
import { PartCode } from '@edit/codes/PartCode';
import { flag, link, num, record, text } from '@edit/framework/records/record';
import { PartUtil } from '../parts/PartUtil';
import { TextData } from './TextData';

/** Label of a corner post. */
export class PartTextCornerData extends record(TextData, {
  type: text('type'),
  x: num('x', 0),
  y: num('y', 0),
  visible: flag('visible', true),
  cornerID: text('cornerID'),
  corner: link('cornerID', (id) => PartUtil.retrieveData(id, PartCode.CORNER)),
}) {
  constructor(raw?: object | string | null, rootName = 'corner') {
    super(raw, rootName);
  }

  override get code(): string {
    return 'cornerText';
  }
}
