export interface AlertPanel {
  setContent(content: AlertContent): void;
  /** Nobody needs the answer to this question any more. */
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
