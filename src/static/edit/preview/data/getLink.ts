import { usePreviewStore } from '../previewStore';
import { getQueryString } from '../query';

/** Puts the model that the address names into the list; one without ids is shown by its address alone. */
export function getLink(): void {
  const u = getQueryString('u');
  if (!u) return;
  const item = { plan_img: '', topview_img: '', hole_image: '' };
  usePreviewStore().changeUrls([{ url: getQueryString('url'), u, sn: '', name: '', id: '', key: '1', item }]);
}
