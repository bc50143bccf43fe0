import type { CanvasLayer, CanvasView } from '@edit/framework/registries/SketchCanvas';

/** A record that may have a view. */
export interface Drawn {
  readonly view?: object | null;
}

/**
 * Lets a layer hold the views of just these records. Records without a view are skipped, and a view that a tool has
 * taken elsewhere for the moment stays there.
 * @param changed those to draw anew; new ones are drawn in any case
 */
export function showViews(layer: CanvasLayer, records: readonly Drawn[], changed: Iterable<Drawn> = records): void {
  const views = new Set<CanvasView>();
  for (const { view } of records) if (view) views.add(view);
  const due = new Set<CanvasView>();
  for (const { view } of changed) if (view) due.add(view);
  const { children } = layer;
  for (let i = children.length; i--;) if (!views.has(children[i]!)) layer.removeChild(children[i]!);
  if (children.length !== views.size)
    for (const view of views)
      if (!view.parent) {
        layer.addChild(view);
        due.add(view);
      }
  for (const view of due) if (views.has(view)) view.update?.();
}
