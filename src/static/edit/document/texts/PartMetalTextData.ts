import { flag, num, record } from '@edit/framework/records/record';
import { PlanformTextData } from './PlanformTextData';

/** Label of a piece of hardware in the plan view. */
export class PartMetalTextData extends record(PlanformTextData, {
  /** The user has typed the label: it no longer follows the hardware. */
  edited: flag('edited'),
  /** 1 or -1, the side of the hardware's line that it stands on. */
  orient: num('orient', 1),
}) {
  /** Drawn by the plan view. */
  declare enabled: boolean;
  /** What the hardware itself is called. */
  declare metalLabel: string;

  constructor(raw?: object | string | null, rootName = 'metalText') {
    super(raw, rootName);
  }

  protected override __initProp(): void {
    super.__initProp();
    this.enabled ??= false;
    this.metalLabel ??= '';
  }

  override get code(): string {
    return 'metalText';
  }
}
