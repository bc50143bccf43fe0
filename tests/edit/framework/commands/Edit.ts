import { type CommandOptions, RevokableCommand } from '@edit/framework/commands/RevokableCommand';

/** A command made of the given work. */
export class Edit extends RevokableCommand {
  constructor(
    readonly work: () => void | Promise<void> = () => {},
    options?: CommandOptions,
  ) {
    super(options);
  }

  override processExecute(): void | Promise<void> {
    return this.work();
  }
}
