/*
 * Loads the two drawings of one profile side by side and stores what arrives in json and json_low.
 * If a drawing that has an address did not come, the profile is marked as lacking, so that
 * idsToLoad picks it again.
 */
import type { ProfileSectionData, SectionDrawing } from '@edit/catalog/materials/ProfileSectionData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { NoticeData } from '@edit/framework/messages/NoticeData';
import { loadFile } from '../http/loadFile';
import { markLacking } from '../lacking';

/** The drawings of a single profile. A missing one is told, and the editor goes on with a square in its place. */
export class SectionJsonLoadDataCommand extends DWCommand {
  /**
   * Stays true even when a drawing is missing; the failure shows only in the mark and the notice.
   */
  readonly success = true;

  constructor(private readonly section: ProfileSectionData) {
    super({ sync: false, revokable: false });
  }

  override async processExecute(): Promise<void> {
    const { section } = this;
    const load = (url: string): ReturnType<typeof loadFile> | null => (url ? loadFile(url, { cache: true }) : null);
    const [high, low] = await Promise.all([load(section.source), load(section.source_low)]);
    if (high) section.json = high as SectionDrawing;
    if (low) section.json_low = low as SectionDrawing;
    // An empty address is no failure: with source_low empty, only the drawing at source can be
    // missing.
    const isMissing = (section.source && !high) || (section.source_low && !low);
    if (!isMissing) return;
    markLacking(section);
    if (!this.unasked) this.logics.notice.tip(new NoticeData(section, '型材截面图加载失败！', 'warning', '建库'));
  }
}
