import { inEditor } from '../registries/inEditor';
import { DWPresenter } from '../session/DWPresenter';
import { Model } from './Model';

/** Base of the editor's controllers. */
export class DWLogic extends inEditor(Model) {
  private static readonly missed = new Set<string>();

  override get presenter(): DWPresenter {
    return DWPresenter.instance;
  }

  /**
   * The body of an operation that isn't built yet: it notes that once and answers for the operation, so that the edit
   * which called it goes on. `npm run check` counts them.
   */
  protected notBuilt(operation: string & keyof this): void;
  protected notBuilt<T>(operation: string & keyof this, answer: T): T;
  protected notBuilt(operation: string, answer?: unknown): unknown {
    const name = `${this.className}.${operation}`;
    if (!DWLogic.missed.has(name)) console.info(`not built yet: ${name}`);
    DWLogic.missed.add(name);
    return answer;
  }
}
