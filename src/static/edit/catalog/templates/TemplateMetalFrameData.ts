import { flag, num, record, text, toggle } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import type { ProfileMetalData } from '../materials/ProfileMetalData';
import { ProfileUtil } from '../materials/ProfileUtil';
import { positionIndex } from './positionIndex';
import { TemplateEdgeData } from './TemplateEdgeData';

const filled = (table: unknown): boolean => table != null && Object.keys(table).length > 0;

/** A hardware item or pack of a frame. */
export class TemplateMetalFrameData extends record(TemplateEdgeData, {
  /** The side it sits on; "-1" for none. */
  position: text('position'),
  /** 1 an item, anything else a pack. */
  type: num('type', 1),
  /** A MetalOrient. */
  orient: num('orient'),
  rotation: num('rotation', 0),
  trompil: num('trompil', 1),
  defaultID: text('defaultID'),
  /** Number of the bar it is bound to. */
  bindNumber: text('bindNumber'),
  numOptions: num('numOptions'),
  joinBudget: flag('joinBudget', true),
  /** 1 marks the main hardware of a sash. */
  partType: num('partType', 0),
  showOptList: toggle('showOptList', true),
  /** Among the hardware of one position. */
  order: num('order'),
}) {
  static override readonly interfaces: readonly string[] = ['IPartChildTemplate', 'IPosition'];

  get index(): number {
    return positionIndex(this.position);
  }

  get optionIDs(): readonly string[] {
    return (this.getProperty('optionIDs', 'list') as readonly unknown[]).map(String);
  }

  /** Items or packs that may be chosen, as far as they are loaded. */
  get options(): readonly ProfileMetalData[] {
    return this.type === 1
      ? ProfileUtil.retrieveMetals(this.optionIDs)
      : ProfileUtil.retrieveMetalPacks(this.optionIDs);
  }

  get codeEnabled(): boolean {
    return filled(this.data.partCodeAll);
  }

  get colorEnabled(): boolean {
    return filled(this.data.partColorAll);
  }

  get formulas(): unknown {
    return this.data.option_formulas;
  }

  override copyProperties(raw: JsonMap): void {
    super.copyProperties(raw);
    this.copy(raw, 'type', 'position', 'orient', 'rotation');
    raw.profileID = this.defaultID;
    this.copy(raw, 'trompil', 'joinBudget', 'bindNumber', 'partType', 'showOptList');
  }
}
