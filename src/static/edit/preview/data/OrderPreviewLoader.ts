import { usePreviewStore } from '../previewStore';
import { PreviewApi } from './PreviewApi';
import { type ModelDetail, PreviewLoader } from './PreviewLoader';

/** For all windows of an order. */
export class OrderPreviewLoader extends PreviewLoader {
  override readonly tip: string = 'more';
  readonly sendVote = PreviewApi.sendVote;

  override init(): Promise<void> {
    return PreviewApi.getLinks();
  }

  /** Of the window that is shown. */
  getCurPlan(): Promise<ModelDetail | undefined> {
    return this.loadAllData(usePreviewStore().current.u ?? '');
  }
}
