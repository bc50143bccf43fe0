import { ReferLogics } from '../registries/ReferLogics';
import { ReferViews } from '../registries/ReferViews';
import { DWConfig } from '../session/DWConfig';
import { DWPresenter } from '../session/DWPresenter';
import { Model } from './Model';

/** Base of the editor's controllers. */
export class DWLogic extends Model {
  get logics(): ReferLogics {
    return ReferLogics.instance;
  }

  get views(): ReferViews {
    return ReferViews.instance;
  }

  get config(): DWConfig {
    return DWConfig.instance;
  }

  override get presenter(): DWPresenter {
    return DWPresenter.instance;
  }
}
