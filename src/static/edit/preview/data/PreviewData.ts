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

  /** All that belongs to a model; its code comes with the first call. */
  static async loadAllData(u: string): Promise<ModelDetail | undefined> {
    PreviewData.loader ??= import('./createLoader').then(({ createLoader }) => createLoader());
    return (await PreviewData.loader).loadAllData(u);
  }
}
