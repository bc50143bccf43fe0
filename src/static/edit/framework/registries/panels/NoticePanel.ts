import type { NoticeRow } from '@edit/controllers/panels/NoticeLogic';
import type { Panel } from './Panel';

export interface NoticePanel extends Panel {
  visible: boolean;
  /** "expand" or "packup" */
  currentState: string;
  setData(rows: readonly NoticeRow[]): void;
  /** Empties and folds it. */
  reset(): void;
}
