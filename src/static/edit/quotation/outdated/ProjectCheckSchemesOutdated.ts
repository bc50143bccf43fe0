import { SchemeUtil } from '@edit/catalog/schemes/SchemeUtil';
import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { PartStickData } from '@edit/document/mullions/PartStickData';
import { ProjectUpdateSchemesCommand } from '@edit/edits/plan/ProjectUpdateSchemesCommand';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { NoticeData } from '@edit/framework/messages/NoticeData';
import type { Write } from '@edit/framework/records/Journal';
import { isWhole } from '@edit/server/lacking';

type Designed = PartFrameData | PartStickData | PartLeafData | PartCornerData;

/** Finds frames, mullions and leaves whose design the catalog has changed since, and posts that it has given another number. */
export class ProjectCheckSchemesOutdated extends DWCommand {
  outdated = false;
  outdatedFrames: readonly PartFrameData[] = [];
  outdatedSticks: readonly PartStickData[] = [];
  outdatedLeafs: readonly PartLeafData[] = [];
  outdatedPosts: readonly PartCornerData[] = [];

  /** @param change also gives them the new design, as a step that can be undone */
  constructor(private readonly change = false) {
    super({ revokable: change });
  }

  override get available(): boolean {
    if (!this.change) return true;
    this.search();
    return this.found.length > 0;
  }

  private get found(): readonly Designed[] {
    return [...this.outdatedFrames, ...this.outdatedSticks, ...this.outdatedLeafs, ...this.outdatedPosts];
  }

  private search(): void {
    const { plan } = this;
    this.outdatedFrames = plan?.frames.filter(isOutdated) ?? [];
    this.outdatedSticks = plan?.partsOf(PartCode.STICK).filter(isOutdated) ?? [];
    this.outdatedLeafs = plan?.partsOf(PartCode.LEAF).filter(isOutdated) ?? [];
    this.outdatedPosts = plan?.corners.filter(isRenumbered) ?? [];
  }

  override processExecute(): void {
    const { logics } = this;
    this.search();
    this.outdated = !this.change && this.found.length > 0;
    if (this.outdated) logics.project.invalidateSave();
    if (!this.change) return;
    for (const part of this.found.filter(isRenumbered)) part.number = part.scheme!.part!.number;
    const { outdatedFrames, outdatedLeafs, outdatedSticks } = this;
    new ProjectUpdateSchemesCommand(outdatedFrames, outdatedSticks, outdatedLeafs).execute();
    logics.project.updateDesign();
  }

  /** Marking the plan clears the notices, so these come after it. */
  protected override edited(writes: readonly Write[]): void {
    super.edited(writes);
    for (const part of this.found)
      this.logics.notice.tip(new NoticeData(part, '方案已按最新的建库数据更新！', 'notice', '方案'));
  }
}

/** The component of the design that the part was built from has another number now. */
const isRenumbered = ({ scheme, template }: Designed): boolean => Boolean(scheme?.part && !template);

/** A design that lacks something is left alone: what it lacks would be missing in the part, too. */
function isOutdated(part: Designed): boolean {
  const { editTime = 0 } = (part.template ?? {}) as { editTime?: number };
  const design = SchemeUtil.retrieveData(part.schemeID, part.schemeType);
  const isMadeAnew =
    isRenumbered(part) || childrenOf(part, PartCode.FAN, PartCode.TRANSFER).some(({ template }) => !template);
  const isOlder = editTime > part.editTime || isMadeAnew;
  return isOlder && design === part.scheme && design !== null && isWhole(design);
}
