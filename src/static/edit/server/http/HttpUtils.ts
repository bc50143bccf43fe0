import { NoInstance } from '@edit/framework/core/NoInstance';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { RunMode } from '@edit/framework/session/RunMode';

/** Requests to the servers. */
export class HttpUtils extends NoInstance {
  /** Leaves the editor when the session has expired. */
  static returnToHome(): void {
    const { runMode, offical } = DWConfig.instance;
    if (runMode !== RunMode.ERP) return;
    if (offical) window.location.href = offical;
    else CVPrompt.show('当前登录已过期，请重新登陆！');
  }
}
