import { KXObject } from '../core/KXObject';
import { KeyedCollection } from '../records/KeyedCollection';
import type { Panels } from './Panels';

export type PanelName = keyof Panels;

/** Panels and main views of the page. Each is there once the page has mounted it: `views.price?.updateData()`. */
export class ReferViews extends (KXObject as new () => KXObject & Partial<Panels>) {
  static instance: ReferViews;

  /**
   * Calls `go` once the panel is on the page, to start what only the panel can end, such as a mode. When the panel
   * can't be loaded, the user is told. The page sets it.
   */
  whenThere: (name: PanelName, go: () => void) => void = (_name, go) => go();
  /** How `rulers` are found; set when the rulers are drawn. */
  findRulers: () => object[] = () => [];
  /** Ruler groups by the id of their frame. */
  readonly hostRulers = new KeyedCollection<object>();

  /** The ruler views whose value can be typed, in the order of typing. */
  get rulers(): object[] {
    return this.findRulers();
  }

  /** The first panel of a name stays. */
  setPanel<K extends PanelName>(name: K, view: Panels[K]): void {
    (this as Partial<Panels>)[name] ??= view;
  }
}
