import { buildConfig } from '@phone/comm/buildConfig';
import { insertVersion } from '@phone/comm/sql';
import { saveData } from '@phone/comm/tooler';
import { phone } from '@phone/platform/Phone';
import {
  getCurVersion,
  getCurWgtVersion,
  getVersionType,
  isAscVersion,
  readVersions,
  saveUpdateMessage,
  stepDownload,
} from './update-tools';

interface Release {
  readonly version?: string;
  readonly url?: string;
  readonly sha256?: string;
}

interface Entry {
  /** The bundle of pages. */
  readonly wgt?: Release;
  /** The app's package for Android. */
  readonly apk?: Release;
}

/** What the list of versions has for this build and its channel. */
export async function getNewVersion(file: string): Promise<Entry | null> {
  const [versions, type] = await Promise.all([readVersions(file), getVersionType()]);
  return versions?.[buildConfig.app_ico]?.[type] ?? null;
}

export const isAndroid = async (): Promise<boolean> => phone.system === 'android';

async function checkUpdate(): Promise<void> {
  const type = await getVersionType();
  const { wgt, apk } = (await getNewVersion('app-updates/app-version.txt')) ?? {};
  if (!wgt?.url || !apk?.url) return saveUpdateMessage(`无${type}版本信息`);

  if (await isAndroid()) {
    saveUpdateMessage('系统为Android');
    const installed = getCurVersion();
    if (isAscVersion(installed, apk.version)) {
      saveUpdateMessage(`${type}应用从${installed}升级到${apk.version}`);
      return stepDownload(apk.url, undefined, apk.sha256);
    }
  } else saveUpdateMessage('系统为IOS');

  const installed = await getCurWgtVersion();
  if (!isAscVersion(installed, wgt.version)) return saveUpdateMessage(`当前已是${type}最新资源版本`);
  saveUpdateMessage(`${type}资源号从${installed}升级到${wgt.version}`);
  await stepDownload(wgt.url, (isInstalled) => isInstalled && keepVersion(type, wgt.version!), wgt.sha256);
}

/** Stores the version in the database, which may be closed, and in the storage. */
function keepVersion(type: string, version: string): void {
  void insertVersion(type, version);
  saveData('versionType', type);
  saveData('appWgtVersion', version);
}

/** Keeps the package and the bundle of pages up to date. */
export default { checkUpdate };
