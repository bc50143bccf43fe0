import { appConfig } from '@phone/comm/appConfig';
import {
  getCurWgtVersion,
  getVersionType,
  isAscVersion,
  readVersions,
  saveUpdateMessage,
  stepDownload,
} from './update-tools';

interface Entry {
  readonly appWgtVersion?: string;
  readonly sha256?: string;
}

/** What the list of versions has for the app's channel. */
export async function getNewVersion(file: string): Promise<Entry | null> {
  const [versions, type] = await Promise.all([readVersions(file), getVersionType()]);
  return versions?.[type] ?? null;
}

async function checkUpdate(): Promise<void> {
  const [type, installed] = await Promise.all([getVersionType(), getCurWgtVersion()]);
  const entry = await getNewVersion('auto-updates/wgt-version.txt');
  if (!entry) return saveUpdateMessage(`无${type}版本信息`);
  const { appWgtVersion, sha256 } = entry;
  if (!isAscVersion(installed, appWgtVersion)) return saveUpdateMessage(`当前已是${type}最新资源版本`);
  saveUpdateMessage(`${type}资源号从${installed}升级到${appWgtVersion}`);
  // The version isn't stored: it would still be there after the next bundle.
  const url = `${appConfig.webHost}h5-win/auto-updates/${encodeURIComponent(type)}.wgt`;
  await stepDownload(url, undefined, sha256);
}

/** Brings bundles up to date that are older than the app's packages. */
export default { checkUpdate };
