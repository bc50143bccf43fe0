import type { SchemeBomCornerData } from '@edit/catalog/schemes/SchemeBomCornerData';
import type { SchemeFrameData } from '@edit/catalog/schemes/SchemeFrameData';
import { asPart, isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { SchemeType } from '@edit/codes/SchemeType';
import { sidesForCorner, sidesForFrame } from '@edit/controllers/parts/freeSides';
import { CornerAddCommand } from '@edit/edits/corners/CornerAddCommand';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { FrameAddCommand } from '@edit/edits/frames/FrameAddCommand';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { KeyboardManager } from '@edit/framework/core/KeyboardManager';
import { CVAlert } from '@edit/framework/messages/CVAlert';

type Scheme = SchemeFrameData | SchemeBomCornerData;

const isFrameScheme = (scheme: Scheme): scheme is SchemeFrameData => scheme.code === SchemeType.FRAME;
/** Such a post keeps its angle. */
const LOCKED = 1;
const STRAIGHT = 180;
const NOWHERE = [false, false, false, false];
/** The places that are joined to nothing, which there always are. */
const FREE = [true, true];

/** Where a new frame or corner post is joined. */
export class AddOptionLogic extends DWLogic {
  private scheme: Scheme | null = null;

  /** @param state "frame" or "corner" */
  displayView(show: boolean, scheme: Scheme | null = null, state = 'frame'): void {
    const { addOption: panel } = this.views;
    this.scheme = scheme;
    KeyboardManager.enable = !show;
    if (scheme) {
      const parts = this.partsFor(scheme);
      panel?.setFrameState(state);
      panel?.setProvinceList(parts);
      panel?.setSelectedIndex(parts.length - 1);
      this.setPostionState(parts.at(-1) ?? null);
    }
    this.logics.design.displayView(panel, show);
    if (!show) this.logics.navigator.clearSelected();
  }

  private partsFor(scheme: Scheme): readonly Module[] {
    return (isFrameScheme(scheme) ? this.plan?.frames : (this.plan?.modules as Module[] | undefined)) ?? [];
  }

  /** Tells the panel which sides of the part are free. */
  setPostionState(part: Module | null): void {
    const { scheme } = this;
    if (!scheme) return;
    const sides = !part
      ? NOWHERE
      : isFrameScheme(scheme)
        ? sidesForFrame(scheme, asPart(part, PartCode.FRAME))
        : sidesForCorner(scheme, part);
    this.views.addOption?.setEnables([...sides, ...FREE]);
  }

  /**
   * Adds the part there.
   * @param position a side of the neighbour, `DockUtil.FREE` or `DockUtil.FREE_VERTICAL`
   */
  add(position: number, neighbour: Module | null): void {
    const { scheme } = this;
    if (!scheme) return;
    const beside = position < DockUtil.FREE ? neighbour : null;
    const { drawShape } = this.logics.frameFree;
    if (isFrameScheme(scheme)) {
      this.displayView(false);
      const frame = beside && asPart(beside, PartCode.FRAME);
      return this.execute(new FrameAddCommand(scheme, frame, position, false, drawShape));
    }
    const add = (): void => {
      this.displayView(false);
      this.execute(new CornerAddCommand(scheme, beside, position));
    };
    // Two posts make a straight joint; beside a frame a post keeps its angle.
    const isLockedBent = scheme.angleLock === LOCKED && scheme.angle !== STRAIGHT;
    const straightens = beside && isPart(beside, PartCode.CORNER) && (isLockedBent || beside.angle !== STRAIGHT);
    if (!straightens) return add();
    const question = '拼接一方或者双方的角度非180度，继续拼接会把双方角度改成180度，是否继续？';
    CVAlert.show('提示', question, null, { label: '是', callback: add }, { label: '否', callback: null });
  }

  /** Nothing is added; an outline that was drawn for it is offered when the next one is drawn. */
  cancel(): void {
    this.logics.frameFree.drawShape = null;
    this.displayView(false);
  }
}
