import { NoticeData } from '@edit/framework/messages/NoticeData';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import type { PartData } from './PartData';

/** Tells the user that a piece of the stored plan couldn't be read; the rest of it opens. */
export function reportUnreadable(part: PartData | null, what: string): void {
  const name = part?.bale || part?.label || part?.id || '';
  const message = `方案中${name}的${what}数据无法识别！`;
  ReferLogics.instance?.notice.tip(new NoticeData(part, message, 'error', '打开方案'));
}
