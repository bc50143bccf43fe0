import { flag, link, num, record, text } from '@edit/framework/records/record';
import { GlassUtil } from '../fills/GlassUtil';
import { PartUtil } from '../parts/PartUtil';
import { TextData } from './TextData';

/** Describes a glass or an insect screen. */
export class PartTextGlassData extends record(TextData, {
  /** "glass" or "yarn". */
  type: text('type'),
  x: num('x', 0),
  y: num('y', 0),
  visible: flag('visible', true),
  glassID: text('glassID'),
  glass: link('glassID', (id) => PartUtil.retrieveData(id, PartUtil.FILLS)),
}) {
  constructor(raw?: object | string | null, rootName = 'glass') {
    super(raw, rootName);
  }

  override get code(): string {
    return 'glassText';
  }

  /** Always what the glass is now. */
  get label(): string {
    return GlassUtil.createGlassLabel(this.glass, true);
  }

  /** Stored for readers of the plan. */
  set label(value: string) {
    this.setProperty('label', value);
  }
}
