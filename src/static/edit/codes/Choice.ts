/** An entry of a selection list. */
export interface Choice<T = string> {
  readonly label: string;
  readonly value: T;
}
