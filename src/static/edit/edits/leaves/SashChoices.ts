import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartMetalFanData } from '@edit/document/hardware/PartMetalFanData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { assign } from '@edit/framework/records/assign';
import { FillChoices } from '../fills/FillChoices';
import { MetalChoices } from '../hardware/MetalChoices';

interface Extent {
  /** Defaults, too, and also what is no longer offered: for the same design after the catalog has changed it. */
  readonly all: boolean;
  /** Several sashes take its place: rails across it end with it. */
  readonly divided?: boolean;
}

/**
 * Keeps what the user has chosen for a sash, for the one that replaces it. A default of the old design gives way to
 * that of the new one.
 */
export class SashChoices {
  private readonly takeOvers: ((fan: PartFanData) => void)[] = [];

  private readonly all: boolean;

  constructor(
    readonly fan: PartFanData,
    { all, divided = false }: Extent,
  ) {
    this.all = all;
    const fill = PartUtil.retrieveFillInFan(fan);
    if (fill) this.noteFill(new FillChoices(fill, all));
    for (const metal of childrenOf(fan, PartCode.METAL_FAN)) this.noteMetal(metal);
    if (!divided) this.noteRails();
  }

  giveTo(fan: PartFanData): void {
    for (const takeOver of this.takeOvers) takeOver(fan);
  }

  private noteFill(choices: FillChoices): void {
    this.takeOvers.push((fan) => {
      const fill = PartUtil.retrieveFillInFan(fan);
      if (fill) choices.giveTo(fill);
    });
  }

  private noteMetal(old: PartMetalFanData): void {
    const { number, orient, position, type } = old;
    const choices = new MetalChoices(old, this.all);
    if (choices.isEmpty) return;
    this.takeOvers.push((fan) => {
      const beside = childrenOf(fan, PartCode.METAL_FAN).filter(
        (each) => each.position === position && each.orient === orient && each.type === type,
      );
      // Products may number the same piece differently.
      const metal = beside.find((each) => each.number === number) ?? (beside.length === 1 ? beside[0] : undefined);
      if (metal) choices.giveTo(metal);
    });
  }

  /** A divided fill stays divided, with what each piece is made of. */
  private noteRails(): void {
    const { fillRails, rail, strutRails, type } = this.fan;
    if (!fillRails?.length) return;
    this.takeOvers.push((fan) => {
      if (fan.type !== type) return;
      assign(fan, { rail, strutRails, fillRails });
      for (const piece of [...fillRails, ...(strutRails ?? [])]) piece.fan = fan;
    });
  }
}
