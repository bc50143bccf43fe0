import { NoInstance } from '@edit/framework/core/NoInstance';
import { EventBus } from '@edit/framework/messages/EventBus';
import { parseMap } from '@edit/framework/records/VO';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { flashvars } from '@edit/framework/session/flashvars';
import { Network } from '@edit/framework/session/Network';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { type PhoneDevice, PhoneUtil } from '@edit/kit/PhoneUtil';
import { BridgeHttp } from '@edit/server/http/BridgeHttp';
import { stepBack } from './leaving/stepBack';

/** The first screen is there before an update is looked for, in ms. */
const DELAY = 3000;

/** What the page does only inside the phone app. */
export class PhoneStart extends NoInstance {
  static run(): void {
    const { device } = PhoneUtil;
    if (!device) return;
    device.onConnectionChange(() => PhoneStart.classifyNetwork());
    PhoneStart.classifyNetwork();
    device.onBackKey(() => PhoneStart.goBack(device));
    setTimeout(() => void PhoneStart.update(device), DELAY);
  }

  /** Closes what lies over the drawing, and leads out of the editor in the end. */
  private static goBack(device: PhoneDevice): void {
    if (stepBack()) return;
    const leave = (): void => void (device.closeView() || device.quit());
    const { project } = ReferLogics.instance ?? {};
    if (project) project.leave(leave);
    else leave();
  }

  static classifyNetwork(): void {
    const wasSlow = Network.isSlow;
    Network.isSlow = PhoneUtil.isSlow;
    StorageUtil.keep('net', Network.isSlow ? '0' : '1');
    if (Network.isSlow) EventBus.emit('off-line');
    else if (wasSlow && !Network.isLost) EventBus.emit('on-line');
  }

  /** Installs the published version when it is another one than the installed. */
  static async update(device: PhoneDevice): Promise<void> {
    const { update_checkUrl } = flashvars;
    if (window.location.hash !== '#/welcomePage' || !update_checkUrl) return;
    const address = (ending: string): string => update_checkUrl.replace('version.txt', device.appID + ending);
    const installed = await device.version();
    const published = await BridgeHttp.get(address('.txt')).then(
      ({ data }) => parseMap(data),
      () => null,
    );
    if (!installed || !published?.version || String(published.version) === installed) return;

    device.toast('下载更新包...');
    const { status, path } = await device.download(address('.apk'), '_doc/update/');
    // A package runs with all rights of the app: it has to be the one whose digest was published with the version.
    const isRight = status === 200 && (await device.digest(path)) === String(published.sha256).toLowerCase();
    if (!isRight) return device.toast('下载更新包失败！');
    device.toast('安装更新包...');
    try {
      await device.install(path);
    } catch (error) {
      const { code, message } = error as { code?: unknown; message?: unknown };
      return device.toast(`应用资源更新失败[${code}]：${message}`);
    }
    await device.alert('应用资源更新完成！');
    device.restart();
  }
}
