import { getLink } from './getLink';
import { PreviewLoader } from './PreviewLoader';

/** For the one model that the address names. */
export class SinglePreviewLoader extends PreviewLoader {
  override readonly tip: string = 'one';

  override async init(): Promise<void> {
    getLink();
  }
}
