import { inEditor } from '../registries/inEditor';
import { DWPresenter } from '../session/DWPresenter';
import { Model } from './Model';

/** Base of the editor's controllers. */
export class DWLogic extends inEditor(Model) {
  override get presenter(): DWPresenter {
    return DWPresenter.instance;
  }
}
