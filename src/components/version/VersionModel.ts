import { clearAll } from '@phone/comm/account/signOut';
import { maskKey } from '@phone/comm/maskKey';
import { readData, readJson, saveData, toast } from '@phone/comm/tooler';
import type { UpdateMessage } from '@phone/comm/updater/update-tools';
import { phone } from '@phone/platform/Phone';

/** The version from which a channel begins that the app switches to. */
const FIRST_BUNDLE = '1.0.75';

/** What support asks about: versions, servers, updates and the phone itself. */
export class VersionModel {
  readonly key = maskKey(readData('key') ?? '');
  useUpdate = readData('update') !== '0';
  versionType = readData('versionType') || 'release';
  appWgtVersion = phone.app.bundleVersion;
  list = readMessages();
  readonly infoList = readSystem();

  /** @param keepVersion notes the bundle that a channel begins from */
  constructor(
    private readonly erpHost: string,
    private readonly hosts: { readonly cvnHost: string; readonly loginHost: string },
    private readonly keepVersion: (type: string, version: string) => unknown,
  ) {}

  get version_info(): [string, string][] {
    const { app } = phone;
    return [
      ['key', this.key],
      ['appName', app.name],
      ['versionType', this.versionType],
      ['appVersion', app.version],
      ['appWgtVersion', this.appWgtVersion],
      ['erpHost', this.erpHost],
      ['cvnHost', this.hosts.cvnHost],
      ['loginHost', this.hosts.loginHost],
    ];
  }

  reload(): void {
    this.list = readMessages();
  }

  switchUpdate(isOn: boolean): void {
    this.useUpdate = isOn;
    saveData('update', isOn ? 1 : 0);
  }

  switchVersion(isAlpha: boolean): void {
    this.versionType = isAlpha ? 'alpha' : 'release';
    saveData('versionType', this.versionType);
    this.keepVersion(this.versionType, FIRST_BUNDLE);
    toast(`当前已经切换为${this.versionType}, 重新运行后生效`);
  }

  onClear(): void {
    clearAll(true);
  }
}

function readMessages(): UpdateMessage[] {
  const list = readJson<UpdateMessage[]>('updateMessage');
  return Array.isArray(list) ? list : [];
}

function readSystem(): [string, string][] {
  const { app, device, screen, system } = phone;
  const { height, insets, statusBarHeight, width } = screen.current;
  const fields = {
    appName: app.name,
    appVersion: app.version,
    appWgtVersion: app.bundleVersion,
    platform: system,
    system: device,
    deviceOrientation: screen.orientation,
    windowWidth: width,
    windowHeight: height,
    statusBarHeight,
    safeAreaInsets: insets,
  };
  return Object.entries(fields).map(([name, value]) => [
    name,
    typeof value === 'object' ? JSON.stringify(value) : String(value),
  ]);
}
