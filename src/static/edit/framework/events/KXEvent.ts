import { IDUtil } from '../core/IDUtil';
import type { KXEventDispatcher, Listener } from './KXEventDispatcher';

/** Base of the typed events. */
export class KXEvent {
  readonly vid = IDUtil.generateID();
  instanceName = '';
  /** The object that dispatches it. */
  target: KXEventDispatcher | null = null;
  /** The listener being called, so that it can remove itself. */
  callback: Listener | null = null;

  constructor(
    readonly type: string,
    readonly bubbles = false,
    readonly cancelable = false,
  ) {}

  get className(): string {
    return this.constructor.name;
  }

  clone(): KXEvent {
    return new KXEvent(this.type, this.bubbles, this.cancelable);
  }

  destroy(): void {}
}
