import { LOGIN } from '@phone/comm/account/renewSession';
import { appConfig } from '@phone/comm/appConfig';
import { settle } from '@phone/comm/files/settle';
import { readData, saveData } from '@phone/comm/tooler';
import { type Phone, phone } from '@phone/platform/Phone';
import { originOf } from '@phone/settings/hosts';

export interface UpdateMessage {
  /** In ms. */
  readonly timer: number;
  readonly tip: string;
}

export const getAppName = (): string => phone.app.name;

/** Of the installed package. */
export const getCurVersion = (): string => phone.app.version;

/** Of the installed bundle of pages, which is updated apart from the package. */
export const getCurWgtVersion = async (): Promise<string> => readData('appWgtVersion') || phone.app.bundleVersion;

/** The channel that updates come from: "release" or "alpha". */
export const getVersionType = async (): Promise<string> => readData('versionType') || 'release';

/** Whether version a is older than version b. */
export function isAscVersion(a: string | null | undefined, b = ''): boolean {
  if (!a) return true;
  const [left, right] = [a.split('.').map(Number), b.split('.').map(Number)];
  for (let i = 0; i < Math.max(left.length, right.length); i++) {
    if (left[i]! < right[i]!) return true;
    if (left[i]! > right[i]!) return false;
  }
  return false;
}

/** Messages of this run of the app. Until the first one, the storage has those of the last run. */
const messages = new WeakMap<Phone, readonly UpdateMessage[]>();

export function saveUpdateMessage(tip: string): void {
  const all = [...(messages.get(phone) ?? []), { timer: Date.now(), tip }];
  messages.set(phone, all);
  saveData('updateMessage', JSON.stringify(all));
  console.log(tip);
}

/** One of the update server's lists of versions; null when none comes. */
export async function readVersions(file: string): Promise<any> {
  const url = `${appConfig.webHost}h5-win/${file}?v=${Math.random()}`;
  const { suc, msg } = await settle(async () => {
    const { status, text } = await phone.request({ method: 'GET', url });
    return status === 200 ? (JSON.parse(text) as unknown) : null;
  });
  return suc ? msg : null;
}

/** Updates run with all rights of the app: they come from the update server alone, and only over https. */
export const isUpdateAddress = (url: string): boolean =>
  url.startsWith('https:') && originOf(url) !== null && originOf(url) === originOf(appConfig.webHost);

/** Rejects when a file isn't the one that was published. Older lists of versions name no digest. */
export async function checkDigest(path: string, sha256: string | undefined): Promise<void> {
  if (!sha256) return;
  const digest = await crypto.subtle.digest('SHA-256', await (await phone.files.read(path)).arrayBuffer());
  const digits = [...new Uint8Array(digest)].map((byte) => byte.toString(16).padStart(2, '0')).join('');
  if (digits !== sha256.toLowerCase()) throw new Error('资源校验失败');
}

/**
 * Installs a package or a bundle, and starts the app anew.
 * @param done is told whether it was installed; not called when nothing could be downloaded
 */
export async function stepDownload(
  url: string,
  done?: (isInstalled: boolean) => unknown,
  sha256?: string,
): Promise<void> {
  if (!isUpdateAddress(url)) return saveUpdateMessage(`更新地址不安全，未下载：${url}`);
  const path = `_doc/update/${new URL(url).pathname.split('/').at(-1)}`;
  const loaded = await settle(() => phone.download(url, path));
  const isLoaded = loaded.suc && loaded.msg.status === 200;
  if (isLoaded) saveUpdateMessage('开始下载资源');
  const installed = isLoaded ? await settle(() => install(path, sha256)) : null;
  await settle(() => phone.files.remove(path));
  if (!installed) return;

  done?.(installed.suc);
  if (!installed.suc) return ['下载资源失败', url, installed.msg].forEach(saveUpdateMessage);
  phone.pages.relaunch(LOGIN);
  await restart();
}

async function install(path: string, sha256: string | undefined): Promise<void> {
  await checkDigest(path, sha256);
  await phone.install(path);
  saveUpdateMessage('下载资源成功');
}

/** The new pages are there after a restart. */
export async function restart(): Promise<void> {
  if (await phone.ask({ content: '应用资源更新完成！', showCancel: false })) phone.restart();
}
