export interface AlertPanel {
  setContent(content: AlertContent): void;
  /** Takes back a question whose answer is no longer needed. */
  withdraw(msg: string): void;
}

export interface AlertContent {
  title: string;
  msg: string;
  buttons: readonly AlertButton[];
}

export interface AlertButton {
  label: string;
  callback: ((data?: unknown) => void) | null;
  data?: unknown;
}
