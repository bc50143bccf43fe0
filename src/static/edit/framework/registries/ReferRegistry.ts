import { DWConfig } from '../session/DWConfig';
import { ReferLogics } from './ReferLogics';
import { ReferViews } from './ReferViews';

/** Through this the page's components and the canvas reach the editor. */
export const ReferRegistry = {
  ReferViews,
  ReferLogics,
  DWConfig,
  /** Where the pointer was last, on the whole stage. */
  stagePoisiton: { x: 0, y: 0 },
};
