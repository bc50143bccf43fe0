import { childrenOf, isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { type Drilled, PaneUtil } from '../sashBars/PaneUtil';
import { SashChoices } from './SashChoices';

/** Keeps what the user has chosen for the glass of a fixed light, for the leaves that fill its place. */
export class LightChoices {
  private readonly choices: SashChoices | null;
  private readonly holes: readonly Drilled[];

  constructor(light: PartLeafData) {
    const [fan] = childrenOf(light, PartCode.FAN);
    const fill = fan && PartUtil.retrieveFillInFan(fan);
    this.choices = fan ? new SashChoices(fan, { all: false, divided: true }) : null;
    this.holes = fill ? [fill, ...PaneUtil.panesOf(fill)].flatMap((pane) => PaneUtil.holesOf(pane)) : [];
  }

  /** Holes are drilled where they were. */
  giveTo(leaf: PartLeafData): void {
    for (const fan of childrenOf(leaf, PartCode.FAN)) {
      this.choices?.giveTo(fan);
      const glass = PartUtil.retrieveFillInFan(fan);
      if (!isPart(glass, PartCode.GLASS)) continue;
      glass.holeInfo = [];
      PaneUtil.addHoles(glass, this.holes);
    }
  }
}
