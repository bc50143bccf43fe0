import { CVAlert } from '@edit/framework/messages/CVAlert';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { reloadPage } from './guardPage';

/** Asks for a reload when the page's own version is gone from the server. Without a drawing it reloads at once. */
export function tellNewVersion(): void {
  const { project } = ReferLogics.instance ?? {};
  if (!project) return window.location.reload();
  CVAlert.show(
    '提示',
    '系统已更新到新版本，请重新加载页面后继续，未保存的设计不会丢失。',
    null,
    { label: '重新加载', callback: () => void reloadPage() },
    { label: '取消', callback: null },
  );
}
