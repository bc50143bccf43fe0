import { CasingUtil } from '@edit/calculation/follow/CasingUtil';
import type { BordureData } from '@edit/document/parts/BordureData';
import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The casing around the opening in the wall. */
export class PocketLogic extends DWLogic {
  /** That of the main frame, unless the plan is a partial one without it. */
  get bordure(): BordureData | null {
    return CasingUtil.retrieve(this.plan);
  }

  set bordure(value: BordureData | null) {
    const frame = this.plan?.mainFrame;
    if (frame) frame.bordure = value;
  }

  /** Takes over the size of the hole in the wall. */
  init(): void {
    const { plan } = this;
    if (plan) CasingUtil.fit(plan);
  }

  /** Brings the casing in line with the main frame and its order options. */
  update(): void {
    const { plan } = this;
    if (plan) CasingUtil.update(plan);
  }

  displayView(visible: boolean): void {
    this.notBuilt('displayView');
  }

  /** The drawing of the casing as a picture. */
  screenshot(): string | null {
    return this.notBuilt('screenshot', null);
  }

  /** @param bordure by default that of the main frame */
  drawPocket(bordure: BordureData | null = null): void {
    this.notBuilt('drawPocket');
  }

  /** A copy with the same options. */
  clone(bordure: BordureData): BordureData {
    return this.notBuilt('clone', bordure);
  }

  /** Works out how many boards the casing takes. */
  calculateGusset(bordure: BordureData): void {
    this.notBuilt('calculateGusset');
  }

  /** Sets one depth, in mm, and works out the others; none when the value can't be. */
  changeRuler(bordure: BordureData, value: number, type = 0, check = true): BordureData | null {
    return this.notBuilt('changeRuler', null);
  }

  /** Takes over the depth of the frame once the plan has passed its validation. */
  resetFrame(): void {
    this.notBuilt('resetFrame');
  }
}
