/*
 * Collects the ruler views that a picture needs and hands them to the canvas as the only ones to
 * show, or hands over null to end that. Frames contribute their outer, inner, arc, hardware and
 * leaf rulers through addFrame, other modules a single one. PictureRulers gathers them and drops
 * hidden rulers and repeated spans.
 */
import { isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { RulerUtil } from '@edit/document/rulers/RulerUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { PictureRulers } from './PictureRulers';

/**
 * These are added without a comparison, so equal spans among them all stay.
 */
const INNER = [
  ...(['rulerLeafH', 'rulerLeafV', 'rulerComplexH', 'rulerComplexV'] as const),
  ...(['rulerStickHL', 'rulerStickHR', 'rulerStickVL', 'rulerStickVR'] as const),
];

/** Leaves on the canvas only the rulers that a picture is to show, and brings back all once it is taken. */
export class RulerShotcutCommand extends DWCommand {
  /**
   * @param shotcut true before the picture, false after it
   * @param hosts what it shows; none for the whole plan with its overall rulers
   */
  constructor(
    private readonly shotcut: boolean,
    private readonly hosts: readonly Module[] | null = null,
  ) {
    // Only the view changes, not the design, so there is nothing to undo.
    super({ revokable: false });
  }

  override processExecute(): void {
    this.views.assist?.rulers.showOnly(this.shotcut ? this.choose() : null);
  }

  private choose(): ReadonlySet<object> {
    const { hosts, plan } = this;
    const rulers = new PictureRulers();
    // An empty list of hosts counts like null and takes all modules of the plan. The direction of
    // a module's ruler is crosswise to the axis it measures along, hence the swap.
    for (const host of hosts?.length ? hosts : (plan?.modules ?? []))
      if (isPart(host, PartCode.FRAME)) addFrame(rulers, host);
      else rulers.addOnce(host.ruler, 'frames', host.ruler.direction === 'y' ? 'x' : 'y');
    if (plan && !hosts?.length) for (const overall of [plan.rulerH, plan.rulerV]) rulers.add(overall);
    return rulers.views;
  }
}

function addFrame(rulers: PictureRulers, frame: PartFrameData): void {
  // Both levels share one group with those of other frames. Of two rulers that start at x 0 and
  // are 1200 long, the one with the smaller y stays.
  for (const ruler of [...frame.rulerHLv1.toArray(), frame.rulerHLv2]) rulers.addOnce(ruler, 'frames', 'x');
  for (const ruler of [...frame.rulerVLv1.toArray(), frame.rulerVLv2]) rulers.addOnce(ruler, 'frames', 'y');
  for (const name of INNER) for (const ruler of frame[name].toArray()) rulers.add(ruler);
  for (const { ruler } of RulerUtil.findShowRulerArcSectionsInFrame(frame)) if (ruler) rulers.add(ruler);
  // The frame's id is part of the group, so equal heights in two frames are both shown.
  for (const { rulerOffset, rulerOffsetGround } of RulerUtil.findShowRulerMetalsInFrame(frame, {
    perLeaf: false,
    onlyVisible: true,
  }))
    for (const ruler of [rulerOffset, rulerOffsetGround]) rulers.addOnce(ruler, `hardware ${frame.id}`, 'y');
  // A group apart from the hardware keeps a leaf's ruler even where a hardware height spans the
  // same.
  for (const leaf of PartUtil.retrieveLeafsInFrame(frame))
    rulers.addOnce(leaf.rulerOffsetFanBottom, `leaves ${frame.id}`, 'y');
}
