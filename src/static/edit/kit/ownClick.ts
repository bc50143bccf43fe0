/**
 * For a layer that closes when it is pressed. It waits for the click, since on a touch screen that would otherwise
 * reach what lies below. A press that began inside the layer's content doesn't count.
 * @returns the layer's listeners
 */
export function ownClick(act: (event: MouseEvent) => void) {
  let isOwn = false;
  return {
    pointerdown: ({ currentTarget, target }: Event): void => void (isOwn = target === currentTarget),
    click(event: MouseEvent): void {
      if (isOwn && event.target === event.currentTarget) act(event);
    },
  };
}
