import { record, text } from '@edit/framework/records/record';
import { positionIndex } from '../positionIndex';
import { TemplateData } from '../TemplateData';

/** The joint at one end of a bar. Empty fields where the catalog describes none. */
export class TemplateLapData extends record(TemplateData, {
  /** Component number and position of the bar met here. */
  number: text('number'),
  position: text('position'),
  /** "90A" or "45A", for instance. */
  type: text('type'),
  /** The base line of the other bar that this one is cut at. */
  line: text('line'),
}) {
  get index(): number {
    return positionIndex(this.position);
  }
}
