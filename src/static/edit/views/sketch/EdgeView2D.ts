/*
 * Marks validation findings with filled circles that open their tip when pressed. Both public
 * methods pack what a finding is about into a partial record, and the shared private one copies it
 * onto a new tip, draws it and adds it as a child.
 */
import type { SapwoodData } from '@edit/catalog/materials/SapwoodData';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import type { PartData } from '@edit/document/parts/PartData';
import { assign } from '@edit/framework/records/assign';
import { DWSprite } from '../canvas/DWSprite';
import { ValidateTip } from './ValidateTip';

const RADIUS = 20;

/** Findings of the validation on the edges of the design. */
export class EdgeView2D extends DWSprite {
  constructor() {
    super();
    this.mouseEnabled = true;
  }

  drawProfileTip(color: number, x: number, y: number, part: PartData): ValidateTip {
    return this.draw(color, x, y, { type: 'profile', part });
  }

  drawTip(
    color: number,
    x: number,
    y: number,
    edge: EdgeData,
    sapwoodData: SapwoodData | null,
    track: number,
    sapwoodType: number,
  ): ValidateTip {
    return this.draw(color, x, y, { edge, sapwoodData, track, sapwoodType });
  }

  private draw(color: number, x: number, y: number, about: Partial<ValidateTip>): ValidateTip {
    // The facts must sit on the tip itself, since the handler passes nothing else on.
    const tip = assign(new ValidateTip(), about);
    tip.circle(x, y, RADIUS).fill(color);
    tip.mouseEnabled = true;
    const show = (): void => this.logics.sapwood.displayTip(true, tip);
    // Pixi sends click for the mouse and tap for touch, so both are needed.
    tip.on('click', show);
    tip.on('tap', show);
    return this.addChild(tip);
  }
}
