import { PreviewEnv } from '../PreviewEnv';
import { getLink } from './getLink';
import { PreviewApi } from './PreviewApi';
import type { ModelDetail, PreviewLoader } from './PreviewLoader';

/** What the page learns from the servers. */
export abstract class PreviewData {
  private static loader: Promise<PreviewLoader> | undefined;

  /** Finds out which models there are to show. */
  static async init(): Promise<void> {
    if (PreviewEnv.isMore) await PreviewApi.getLinks();
    else getLink();
  }

  /** All that belongs to a model. */
  static async loadAllData(u: string): Promise<ModelDetail | undefined> {
    return (await PreviewData.load()).loadAllData(u);
  }

  /** Whether a model shows its window as it was before the last changes. Without an answer nobody knows of any. */
  static async isOutdated(u: string): Promise<boolean> {
    try {
      return await (await PreviewData.load()).isOutdated(u);
    } catch (error) {
      console.warn(error);
      return false;
    }
  }

  /** Its code comes with the first call. */
  private static load(): Promise<PreviewLoader> {
    return (PreviewData.loader ??= import('./createLoader').then(({ createLoader }) => createLoader()));
  }
}
