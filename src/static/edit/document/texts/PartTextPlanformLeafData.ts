import { flag, num, record } from '@edit/framework/records/record';
import { PlanformTextData } from './PlanformTextData';

/** Label of a leaf in the plan view. */
export class PartTextPlanformLeafData extends record(PlanformTextData, {
  rotation: num('rotation', 0),
  /** The user has dragged the label: it no longer finds its own place. */
  moved: flag('moved'),
}) {
  /** What the leaf itself is called. */
  declare leafLabel: string;

  constructor(raw?: object | string | null, rootName = 'leafText') {
    super(raw, rootName);
  }

  protected override __initProp(): void {
    super.__initProp();
    this.leafLabel ??= '';
  }

  override get code(): string {
    return 'leafText';
  }
}
