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
  for (const old of Array.from(heldBy(layer))) if (!views.has(old)) layer.removeChild(old);
  if (heldBy(layer).length !== views.size) for (const view of addMissing(layer, views)) due.add(view);
  for (const view of due) if (views.has(view)) view.update?.();
}

/**
 * Adds views that are nowhere yet, each to its place among the others, so that what an undo brings back covers no more
 * than before.
 * @returns those added
 */
export function addMissing(layer: CanvasLayer, views: Iterable<CanvasView>): CanvasView[] {
  const added: CanvasView[] = [];
  let place = 0;
  for (const view of views) {
    if (!view.parent) {
      if (layer.held)
        layer.addChild(view); // the layer sorts its views itself
      else layer.addChildAt(view, place++);
      added.push(view);
    } else if (view.parent === layer) {
      if (layer.children[place] !== view) place = layer.children.indexOf(view);
      place++;
    }
  }
  return added;
}

const heldBy = ({ children, held = children }: CanvasLayer): readonly object[] => held;
