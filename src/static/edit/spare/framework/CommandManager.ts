/*
 * Keeps one shared register of command classes, filled by registCommand and read by
 * retrieveCommand. A class is checked on the way in, so what is looked up later can be constructed
 * as a Command.
 */
import { Command } from '@edit/framework/commands/Command';
import { ClassUtil } from '@edit/framework/core/ClassUtil';
import { Holder } from '@edit/framework/core/Holder';
import { Manager } from '@edit/framework/core/Manager';
import { ArgumentNotNullError, ArgumentNotSubClassError } from '@edit/framework/errors/errors';

type CommandClass = new (...args: never[]) => Command;

/** Command classes by name. */
export class CommandManager extends Manager {
  static readonly COMMANDS = new Holder<CommandClass>();

  /** False when the name is taken. */
  static registCommand(name: string, command: CommandClass): boolean {
    if (!name || !command) throw new ArgumentNotNullError('$name', '$command');
    // Both checks run before the register is touched, so a rejected class leaves no entry behind.
    if (!ClassUtil.validateSubclass(command, Command)) throw new ArgumentNotSubClassError(command, Command);
    return CommandManager.COMMANDS.registData(name, command);
  }

  static removeCommand(name: string): boolean {
    return CommandManager.COMMANDS.removeData(name);
  }

  static retrieveCommand(name: string): CommandClass | undefined {
    // Turns whatever falsy value the holder gives into undefined, the one sign of absence callers
    // must test.
    return CommandManager.COMMANDS.retrieveData(name) || undefined;
  }
}
