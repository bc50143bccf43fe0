import { ClassUtil } from '../core/ClassUtil';
import { Holder } from '../core/Holder';
import { Manager } from '../core/Manager';
import { ArgumentNotNullError, ArgumentNotSubClassError } from '../errors/errors';
import { Command } from './Command';

type CommandClass = new (...args: never[]) => Command;

/** Command classes by name. */
export class CommandManager extends Manager {
  static readonly COMMANDS = new Holder<CommandClass>();

  /** False when the name is taken. */
  static registCommand(name: string, command: CommandClass): boolean {
    if (!name || !command) throw new ArgumentNotNullError('$name', '$command');
    if (!ClassUtil.validateSubclass(command, Command)) throw new ArgumentNotSubClassError(command, Command);
    return CommandManager.COMMANDS.registData(name, command);
  }

  static removeCommand(name: string): boolean {
    return CommandManager.COMMANDS.removeData(name);
  }

  static retrieveCommand(name: string): CommandClass | undefined {
    return CommandManager.COMMANDS.retrieveData(name) || undefined;
  }
}
