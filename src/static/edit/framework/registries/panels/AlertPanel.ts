export interface AlertPanel {
  setContent(content: AlertContent): void;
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
