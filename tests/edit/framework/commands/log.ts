import type { Command } from '@edit/framework/commands/Command';
import type { KXEventDispatcher } from '@edit/framework/events/KXEventDispatcher';
import type { StateEvent } from '@edit/framework/events/StateEvent';

const QUEUE = ['queueStart', 'queueEnd', 'stepStart', 'stepEnd', 'undoStart', 'undoEnd', 'redoStart', 'redoEnd'];

/** Writes down what a command or a queue announces: "A.commandStart", "stepEnd A", "A idle>running". */
export function log(lines: string[], source: KXEventDispatcher, name = ''): void {
  const at = name && `${name} `;
  source.addEventListener('stateChange', (e: StateEvent) => lines.push(`${at}${e.stateOld}>${e.stateNew}`));
  for (const type of ['commandStart', 'commandEnd']) source.addEventListener(type, () => lines.push(`${at}${type}`));
  for (const type of QUEUE)
    source.addEventListener(type, ({ command }: { command: Command | null }) =>
      lines.push(`${type}${command?.instanceName ? ` ${command.instanceName}` : ''}`),
    );
}
