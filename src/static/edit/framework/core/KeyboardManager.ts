import { Manager } from './Manager';

/**
 * Keeps whether panels want shortcuts. The shortcuts themselves come over the event bus, so everything that would handle
 * keys is empty.
 */
export class KeyboardManager extends Manager {
  static enable = true;
  static callable = true;
  static readonly callbacks: Record<string, unknown> = {};
  /** Modifier keys held down: shift, control, alt. */
  static readonly FUNCKEYS: Readonly<Record<number, string>> = Object.fromEntries(
    Array.from({ length: 8 }, (_, bits) => [bits, [1, 2, 4].map((bit) => (bits & bit) !== 0).join('-')]),
  );

  static initialize(): void {}
  static clear(): void {}
  static key_downHandler(_event?: KeyboardEvent): void {}
  static key_upHandler(event: KeyboardEvent): void {
    KeyboardManager.processFunc(true, event.keyCode, event.shiftKey, event.ctrlKey, event.altKey);
  }
  static call_delayHandler(): void {}
  static shift_delayHandler(): void {}
  static ctrl_delayHandler(): void {}
  static alt_delayHandler(): void {}
  static processFunc(_up: boolean, _key: number, _shift: boolean, _control: boolean, _alt: boolean): void {}
  static resetStartTimer(): void {}
  static registControl(): void {}
  static removeControl(): void {}
  static getFuncKeyIndex(): string {
    return '';
  }
}
