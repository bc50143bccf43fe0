import type { Panel } from './Panel';

export interface ShortcutPanel extends Panel {
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
  setPosition(x: number, y: number): void;
  setData(menu: ShortcutMenu | null): void;
}

/** What can be done with the part that was pressed. */
export interface ShortcutMenu {
  readonly menu: readonly ShortcutEntry[];
  readonly title?: string;
  /** What else can be done with the part, beside the entries. */
  readonly hint?: string;
  /** @param parent the entry whose list was open */
  onClick(name: string, entry: ShortcutEntry | ShortcutChoice, parent?: ShortcutEntry): void;
}

export interface ShortcutEntry {
  readonly name: string;
  readonly selected?: boolean;
  readonly sub?: {
    /** Open or not. */
    show: boolean;
    /** "img" for a list of pictures, else one of texts. */
    readonly node?: string;
    readonly children: readonly ShortcutChoice[];
  };
}

export interface ShortcutChoice {
  readonly name: string;
  readonly selected?: boolean;
  /** Address of the picture. */
  readonly img?: string;
}
