import { PreviewEnv } from '../PreviewEnv';
import { OrderPreviewLoader } from './OrderPreviewLoader';
import type { PreviewLoader } from './PreviewLoader';
import { SinglePreviewLoader } from './SinglePreviewLoader';

/** For what the page was opened for. */
export const createLoader = (): PreviewLoader =>
  PreviewEnv.isMore ? new OrderPreviewLoader() : new SinglePreviewLoader();
