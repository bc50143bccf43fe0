import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { RulerData } from '@edit/document/rulers/RulerData';
import type { KeyedCollection } from '@edit/framework/records/KeyedCollection';

/** Types of the rulers of hardware. */
const METALS: readonly number[] = [5, 6, 7];

/** Which rulers a run has to draw. */
export class RulerRequest {
  /**
   * @param all every ruler
   * @param metals every ruler of hardware
   * @param rulers these, with those that measure the same part
   */
  constructor(
    readonly all: boolean,
    readonly metals: boolean,
    private readonly rulers: readonly RulerData[],
  ) {}

  isDue(ruler: RulerData): boolean {
    return this.all || this.rulers.includes(ruler);
  }

  static isMetal({ rulerType }: RulerData): boolean {
    return METALS.includes(rulerType);
  }

  get anyMetal(): boolean {
    return this.all || this.metals || this.rulers.some(RulerRequest.isMetal);
  }

  isMetalDue(ruler: RulerData): boolean {
    return this.metals || this.isDue(ruler);
  }

  /** Rulers of one part stand in line, so they are drawn together. */
  findRulers(lists: readonly KeyedCollection<RulerData>[]): boolean {
    return this.all || this.rulers.some(({ partID }) => partID && lists.some((list) => list.contains(partID)));
  }

  /** Whether the frame has to be laid out: for a ruler of its own, or for the plan's, which stand beyond them. */
  concerns(frame: PartFrameData, plan: object): boolean {
    return this.all || this.rulers.some(({ host }) => host === frame || host === plan);
  }
}
