/**
 * For a layer that goes when it is pressed. It stays until the click, which on a touch screen would else reach what lies
 * below. What was pressed inside the layer and let go outside doesn't count.
 * @returns what the layer listens to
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
