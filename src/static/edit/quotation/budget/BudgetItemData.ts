import { SerialData } from '@edit/document/graph/SerialData';
import { flag, num, record, text } from '@edit/framework/records/record';
import { BudgetItemOriginate } from './BudgetItemOriginate';

/** Base of the lines of a cut list. The export's further keys are kept as they are. */
export class BudgetItemData extends record(SerialData, {
  /** A BudgetItemOriginate. */
  originate: num('originate', BudgetItemOriginate.SYSTEM),
  /** Module number of the part, and behind "_" the piece of it: "H3_A1". */
  bale: text('bale'),
  /** Module number of the frame that the part belongs to. */
  belongBale: text('belongBale', 'Q1'),
  hostID: text('hostID'),
  partID: text('partID'),
  memo: text('memo'),
  manualAdd: flag('manualAdd'),
  /** Removed by the user; it stays in the file. */
  deleted: flag('deleted'),
  visible: flag('visible', true),
}) {
  /** Just made by the user, not confirmed yet. */
  declare firstAdd: boolean;

  constructor(raw?: object | string | null, rootName = 'base') {
    super(raw, rootName);
  }

  protected override __initProp(): void {
    super.__initProp();
    this.firstAdd ??= false;
  }

  get originateLabel(): string | undefined {
    return BudgetItemOriginate.LABELS[this.originate];
  }

  // What lines are sorted by.

  get baleLabel(): string {
    return this.bale.slice(0, 1);
  }

  get baleIndex(): number {
    return Number(this.bale.slice(1).split('_')[0]);
  }

  get baleSub(): string | undefined {
    return this.bale.split('_')[1];
  }

  get belongLabel(): string {
    return this.belongBale.slice(0, 1);
  }

  get belongIndex(): number {
    return Number(this.belongBale.slice(1));
  }
}
