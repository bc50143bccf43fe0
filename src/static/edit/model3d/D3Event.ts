import { KXEvent } from '@edit/framework/events/KXEvent';

/** How the loaders of the 3D view tell that they are done. */
export class D3Event extends KXEvent {
  static readonly COMPLETE = 'complete';
  static readonly EXIT = 'exit';

  constructor(
    type: string,
    readonly data: unknown = null,
    bubbles = false,
    cancelable = false,
  ) {
    super(type, bubbles, cancelable);
  }
}
