import type { TemplatePartData } from '@edit/catalog/templates/TemplatePartData';
import { TemplateUtil } from '@edit/catalog/templates/TemplateUtil';
import { BaseLabel } from '@edit/codes/BaseLabel';
import { num, record, text } from '@edit/framework/records/record';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { parentPart } from '../parts/family';
import type { PartData } from '../parts/PartData';
import { PartPositionData } from '../parts/PartPositionData';
import { SectionUtil } from '../parts/SectionUtil';

/** A side of a frame. */
export class PartSectionFrameData extends record(parentPart(PartPositionData), {
  /** Where the edge lies across the profile: 0 at its start line, 1 at its end line. */
  baseline: num('baseline', 0),
  /** The profile line that lies on the edge. */
  baselabel: text('baselabel', BaseLabel.XQS),
}) {
  static override readonly interfaces: readonly string[] = ['IBaseline'];

  /** While set, the view doesn't draw the bar's shape. */
  declare divided: boolean;

  protected override __initProp(): void {
    super.__initProp();
    this.divided = false;
  }

  get baselineView(): number {
    return SectionUtil.baselineView(this.baseline);
  }

  get baselineChangable(): boolean {
    return SectionUtil.baselineChangable(this);
  }

  /** What is joined to the frame on this side. */
  get outFramePart(): PartData | null {
    return this.getOutFramePartData();
  }

  getOutFramePartData(): PartData | null {
    return SectionUtil.outFramePart(this.frame, this.index);
  }

  // All sides of a freely drawn frame are built alike.
  protected override findTemplate(): TemplatePartData | null {
    const place = this.frame?.template?.shape === 'free' ? 'K_0' : this.position;
    return TemplateUtil.retrieveData(this.scheme, this.code, this.number, 1, place);
  }

  /** Not once it is divided: its pieces are drawn. */
  override get outlined(): boolean {
    return !SectionUtil.breaked(this);
  }

  override get thickness(): number {
    return DesignConsts.THICKNESS_SECTION_FRAME;
  }
}
