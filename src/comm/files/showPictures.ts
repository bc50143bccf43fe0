import { showImagePreview } from 'vant';
import { phone } from '@phone/platform/Phone';

/**
 * Pictures over the whole screen, to leaf through. The back key closes them.
 * @param className "on-paper" for drawings
 */
export function showPictures(images: string[], startPosition = 0, className = ''): void {
  const { pages } = phone;
  const onClose = pages.guard(pages.top!, (isAway) => {
    view.close();
    return isAway;
  });
  const view = showImagePreview({
    images,
    startPosition,
    showIndex: images.length > 1,
    className,
    teleport: '#screen',
    closeOnPopstate: false,
    onClose,
  });
}
