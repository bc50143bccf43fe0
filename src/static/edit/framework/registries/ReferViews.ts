import { KXObject } from '../core/KXObject';
import { KeyedCollection } from '../records/KeyedCollection';
import type { Panels } from './Panels';

export type PanelName = keyof Panels;

/** Panels and main views of the page. Each is there once the page has mounted it: `views.price?.updateData()`. */
export class ReferViews extends (KXObject as new () => KXObject & Partial<Panels>) {
  static instance: ReferViews;

  /** The ruler views whose value can be typed. */
  rulers: object[] = [];
  /** Ruler groups by the id of their frame. */
  readonly hostRulers = new KeyedCollection<object>();

  /** The first panel of a name stays. */
  setPanel<K extends PanelName>(name: K, view: Panels[K]): void {
    (this as Partial<Panels>)[name] ??= view;
  }
}
