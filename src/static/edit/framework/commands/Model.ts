import { Holder } from '../core/Holder';
import { KXEventDispatcher } from '../events/KXEventDispatcher';
import type { Command } from './Command';
import { ModelManager } from './ModelManager';
import { Presenter } from './Presenter';
import { ViewManager } from './ViewManager';

/** Base of controllers: hands commands to a presenter and knows some views by name. */
export class Model extends KXEventDispatcher {
  private viewStore: Holder<object> | null = null;

  get presenter(): Presenter | null {
    return Presenter.presenter;
  }

  /** A queued command waits for its turn and enters the history; any other runs at once and doesn't enter it. */
  execute(command: Command, queued = true): void {
    this.presenter?.execute(command, queued);
  }

  registView(name: string, view: object): boolean {
    return (this.viewStore ??= new Holder()).registData(name, view);
  }

  removeView(name: string): boolean {
    return this.viewStore?.removeData(name) ?? false;
  }

  retrieveView(name: string): object | undefined {
    return this.viewStore?.retrieveData(name) || ViewManager.retrieveView(name);
  }

  retrieveModel(name: string): object | undefined {
    return ModelManager.retrieveModel(name);
  }

  override destroy(): void {
    this.viewStore?.destroy();
    this.viewStore = null;
  }
}
