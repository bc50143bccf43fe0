import type { PartData } from '@edit/document/parts/PartData';
import type { DWCommand } from '@edit/framework/commands/DWCommand';
import { DWPresenter } from '@edit/framework/session/DWPresenter';
import { inEditor } from '@edit/framework/registries/inEditor';
import type {
  ShortcutChoice,
  ShortcutMenu as MenuModel,
  ShortcutEntry,
} from '@edit/framework/registries/panels/ShortcutPanel';

/** What a press on it does. */
interface Deed {
  run(): void;
}

/** An entry does something itself, or opens a list of choices. */
export type MenuEntry =
  (ShortcutEntry & Deed) | (ShortcutEntry & { sub: { children: readonly (ShortcutChoice & Deed)[] } });

/** A context menu. It is made anew each time it is shown, so that it fits the plan as it is. */
export abstract class ShortcutMenu<T extends object = object> extends inEditor(Object) implements MenuModel {
  readonly menu: readonly MenuEntry[];

  /** @param target the piece of it that was hit */
  constructor(
    readonly data: T,
    readonly target: PartData | null = null,
  ) {
    super();
    this.menu = this.list();
  }

  abstract readonly title: string;

  /** What else can be done, beside the entries. */
  get hint(): string {
    return '';
  }

  /** The entries in order. Called once, before the fields of the class are there. */
  protected abstract list(): MenuEntry[];

  onClick(_name: string, entry: object): void {
    (entry as Partial<Deed>).run?.();
  }

  protected choices(name: string, children: readonly (ShortcutChoice & Deed)[], node = ''): MenuEntry {
    return { name, sub: { show: false, node, children } };
  }

  protected execute(command: DWCommand): void {
    DWPresenter.instance.execute(command);
  }

  protected get cancel(): MenuEntry {
    return { name: '取消', run: () => this.logics.shortcut.displayMenu(false) };
  }
}
