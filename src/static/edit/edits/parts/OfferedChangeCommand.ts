import { DWCommand } from '@edit/framework/commands/DWCommand';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';

/** Base of commands that give one choice to many parts: only to those it is offered for. The others are named. */
export abstract class OfferedChangeCommand extends DWCommand {
  private tips = '';

  /** @returns those that may have the choice */
  protected chooseFrom<T>(all: readonly T[], isOffered: (each: T) => boolean, tipOf: (other: T) => string): T[] {
    const [offered, others]: [T[], T[]] = [[], []];
    for (const each of all) (isOffered(each) ? offered : others).push(each);
    this.tips = others.map((other) => `${tipOf(other)}；\n`).join('');
    this.showTips();
    return offered;
  }

  /** The user reads them again with every redo. */
  showTips(): void {
    if (this.tips) CVPrompt.show(this.tips);
  }

  override processRedo(): void {
    super.processRedo();
    this.showTips();
  }
}

/** Whether the choice is among the options. */
export const hasOption = (options: readonly { id: string }[] | null | undefined, { id }: { id: string }): boolean =>
  options?.some((option) => option.id === id) ?? false;
