import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { PhoneUtil } from '@edit/kit/PhoneUtil';
import { onBeforeUnmount } from 'vue';

/** Opens the details of the current order line over the editor. Orders that are placed there get the saved plan. */
export function useOrderDetails(): () => void {
  let returning: IntersectionObserver | null = null;
  onBeforeUnmount(() => returning?.disconnect());

  /** Loads the order again when its details no longer cover the editor. */
  function refreshOnReturn(): void {
    let covered = false;
    returning?.disconnect();
    returning = new IntersectionObserver((entries) => {
      const isSeen = entries.at(-1)!.isIntersecting;
      if (isSeen && covered) {
        returning?.disconnect();
        void ReferLogics.instance.orderMain.refreshOrder();
      }
      covered = !isSeen;
    });
    returning.observe(document.documentElement);
  }

  return () => {
    const { id } = DWConfig.instance.order.rec;
    if (!id) return;
    const { project } = ReferLogics.instance;
    project.leave(() => {
      PhoneUtil.device?.openPage(`/pages/orderDetail/orderDetail?id=${encodeURIComponent(id)}&scene=design`);
      refreshOnReturn();
      project.leaving.stay(); // the drawing stays open below
    });
  };
}
