import type { CanvasLayer, CanvasView } from '@edit/framework/registries/SketchCanvas';

/** A record that may have a view. */
export interface Drawn {
  readonly view?: object | null;
}

/**
 * Lets a layer hold the views of just these records, each drawn anew. Records without a view are skipped, and a view
 * that a tool has taken elsewhere for the moment stays there.
 */
export function showViews(layer: CanvasLayer, records: readonly Drawn[]): void {
  const views = new Set(records.flatMap(({ view }) => (view ? [view as CanvasView] : [])));
  for (const old of layer.children.filter((view) => !views.has(view))) layer.removeChild(old);
  for (const view of views) {
    if (!view.parent) layer.addChild(view);
    view.update?.();
  }
}
