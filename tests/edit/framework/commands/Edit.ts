import { RevokableCommand } from '@edit/framework/commands/RevokableCommand';

/** A command made of the given work. */
export class Edit extends RevokableCommand {
  constructor(
    readonly work: () => void | Promise<void> = () => {},
    sync = true,
    revokable = true,
  ) {
    super(sync, revokable);
  }

  override processExecute(): void | Promise<void> {
    return this.work();
  }
}
