import { NoInstance } from '../core/NoInstance';
import type { Panels } from './Panels';
import { type PanelName, ReferViews } from './ReferViews';

/** How the canvas makes its main views known. */
export class ReferViewUtil extends NoInstance {
  static canvas: HTMLCanvasElement | null = null;

  /** The last view of a name counts: the canvas may be built anew. */
  static setView<K extends PanelName>(name: K, view: Panels[K]): void {
    (ReferViews.instance as Partial<Panels>)[name] = view;
  }

  /** Once it is gone; a newer one of the name stays. */
  static removeView<K extends PanelName>(name: K, view: Panels[K]): void {
    const views = ReferViews.instance as Partial<Panels>;
    if (views[name] === view) delete views[name];
  }
}
