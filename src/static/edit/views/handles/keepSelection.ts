import type { Container, FederatedPointerEvent } from 'pixi.js';

/** Handles are there to be dragged: a click on one, or on what is in it, is no click beside the part that it belongs to. */
export function keepSelection(handles: Container): void {
  for (const click of ['click', 'tap']) handles.on(click, (event: FederatedPointerEvent) => event.stopPropagation());
}
