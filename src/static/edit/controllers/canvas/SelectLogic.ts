import { RulerData } from '@edit/document/graph/RulerData';
import type { SerialData } from '@edit/document/graph/SerialData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh } from '@edit/framework/commands/Refresh';

/** Parts, walls, texts, rulers and pictures. */
export interface Selectable {
  selected: boolean;
}

/**
 * The selection. Commands that change it needn't think of undo and redo: it is changed again after both, for what the
 * plan then still has. What undo or redo take out of the plan leaves the selection by itself.
 */
export class SelectLogic extends DWLogic {
  get currSelected(): readonly Selectable[] {
    return this.config.select.selectedItems as Selectable[];
  }

  /** @param additive keeps what is selected; otherwise the items replace it */
  select(additive: boolean, ...items: (Selectable | null | undefined)[]): void {
    const wanted = items.filter((item) => item != null);
    this.choose(additive, wanted);
    Refresh.repeat(() => {
      const present = wanted.filter((item) => this.isInPlan(item));
      if (present.length) this.choose(additive, present);
      else this.clear();
    });
  }

  disselect(): void {
    this.clear();
    Refresh.repeat(() => this.clear());
  }

  /** For what is taken out of the plan: alone in the selection, it ends it. */
  leave(item: object): void {
    const { currSelected } = this;
    if (currSelected.length === 1 && currSelected[0] === item) this.disselect();
  }

  /** Lets go of whatever the plan no longer has. */
  dropVanished(): void {
    const present = this.currSelected.filter((item) => this.isInPlan(item));
    if (present.length === this.currSelected.length) return;
    if (present.length) this.choose(false, present.toReversed());
    else this.clear();
  }

  private choose(additive: boolean, items: readonly Selectable[]): void {
    if (additive) {
      for (const item of items) item.selected = true;
      this.config.select.selectedItems = [...new Set([...this.currSelected, ...items])];
      return;
    }
    this.replace([...new Set(items)].reverse());
    for (const item of this.currSelected) item.selected = true;
    this.logics.part.partSelect();
    this.logics.vertex.changeVertexViewShow();
    this.pan(false);
  }

  private clear(): void {
    this.replace([]);
    this.logics.vertex.changeVertexViewShow();
    this.pan(true);
  }

  private replace(items: Selectable[]): void {
    const old = this.currSelected.filter((item) => item.selected && !items.includes(item));
    this.config.select.selectedItems = items;
    for (const item of old) item.selected = false;
    this.logics.part.partDiselect();
  }

  /** Whether one pointer moves the sketch. */
  private pan(on: boolean): void {
    const { scaler } = this.views;
    if (scaler) scaler.interactable = on;
  }

  private isInPlan(item: object): boolean {
    const { plan } = this;
    if (item === plan) return true;
    if (item instanceof RulerData) return item.host !== null && this.isInPlan(item.host);
    const { home, id } = item as SerialData;
    if (!plan || home) return home?.plan === plan;
    return [plan.walls, plan.images, plan.texts].some((map) => map.get(id) === item);
  }

  /** Selects what was clicked on the canvas; a click beside everything selects nothing. */
  click(target: object): void {
    this.notBuilt('click');
    this.disselect();
  }

  /** Opens the input that belongs to what was clicked twice. */
  doubleClick(target: object): void {
    this.notBuilt('doubleClick');
  }
}
