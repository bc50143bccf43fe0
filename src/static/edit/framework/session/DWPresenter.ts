import type { Command } from '../commands/Command';
import { Presenter } from '../commands/Presenter';
import { Failures } from '../messages/Failures';
import { DWConfig } from './DWConfig';
import type { Flashvars } from './flashvars';

/** The canvas host. */
export interface StageHost {
  readonly app: object;
  readonly container: object;
}

/** Builds a command of the start; null leaves it out. It is asked when its turn in the list comes. */
export type StartUp = (boot: Flashvars, config: DWConfig) => Command | null;

/** The editor's presenter. */
export class DWPresenter extends Presenter {
  static instance: DWPresenter;
  /** The commands that a session starts with, in their order. */
  static startUps: readonly StartUp[] = [];

  started = false;
  readonly config = DWConfig.instance;

  /** Only the first call counts. */
  override start(app: StageHost | null, boot: Flashvars): void {
    if (this.started) return;
    this.started = true;
    this.app = app;
    setTimeout(() => this.setup(boot)); // the host goes on first
  }

  override setup(boot: Flashvars): void {
    const host = this.app as StageHost | null;
    this.config.main = host?.app ?? null;
    this.config.stage = host?.container ?? null;
    for (const create of DWPresenter.startUps) {
      try {
        const command = create(boot, this.config);
        if (command) this.execute(command);
      } catch (error) {
        Failures.report(error); // the session starts without it
      }
    }
  }
}
