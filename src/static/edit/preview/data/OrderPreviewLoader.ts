import { usePreviewStore } from '../previewStore';
import { getLinks } from './links';
import { type ModelDetail, PreviewLoader } from './PreviewLoader';
import { sendVote } from './sendVote';

/** For all windows of an order. */
export class OrderPreviewLoader extends PreviewLoader {
  override readonly tip: string = 'more';
  readonly sendVote = sendVote;

  override init(): Promise<void> {
    return getLinks();
  }

  /** Of the window that is shown. */
  getCurPlan(): Promise<ModelDetail | undefined> {
    return this.loadAllData(usePreviewStore().current.u ?? '');
  }
}
