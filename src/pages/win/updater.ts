import { appConfig } from '@phone/comm/appConfig';
import { type Outcome, settle } from '@phone/comm/files/settle';
import { readData, saveData, toast } from '@phone/comm/tooler';
import { checkDigest, isAscVersion, isUpdateAddress, readVersions, restart } from '@phone/comm/updater/update-tools';
import { phone } from '@phone/platform/Phone';
import { pagePath } from './getHtmlPath';

export { getHtmlPath, pagePath } from './getHtmlPath';

const ASIDE = '_doc/html.new';
const ARCHIVE = '_downloads/html.pass.zip';

const getType = (): 'alpha' | 'release' => (readData('versionType') === 'alpha' ? 'alpha' : 'release');

/** Of the downloaded pages; empty when there are none. */
export const getCurVersion = (): string => readData(getType()) ?? '';

/** Brings the downloaded copy of the pages up to date. The old copy stays until the new one is whole. */
export async function checkUpdate(): Promise<void> {
  const type = getType();
  const versions = (await readVersions('auto-updates/version.txt')) as Readonly<Record<string, string>> | null;
  const version = versions?.[type];
  if (!version) return toast(`无${type}版本信息`);
  if (!isAscVersion(getCurVersion(), version)) return toast(`当前已是${type}最新版本`);

  const { suc, msg } = await replacePages(`${type}.pass.zip`, versions[`${type}_sha256`]);
  console.log(suc ? '解压成功' : '解压失败', msg);
  if (!suc) return;
  saveData(type, version);
  await restart();
}

async function replacePages(file: string, sha256: string | undefined): Promise<Outcome<void>> {
  const url = `${appConfig.webHost}h5-win/auto-updates/${file}`;
  const outcome = await settle(async () => {
    if (!isUpdateAddress(url)) throw new Error('不是更新服务器的地址');
    const { status } = await phone.download(url, ARCHIVE);
    if (status !== 200) throw new Error(String(status));
    await checkDigest(ARCHIVE, sha256);
    await settle(() => phone.files.remove(ASIDE)); // left by a run that was ended
    await unpack(ARCHIVE, ASIDE);
    await phone.files.move(ASIDE, pagePath);
  });
  await settle(() => phone.files.remove(ARCHIVE));
  return outcome;
}

/** Unpacks an archive. It refuses absolute names; the phone's files refuse others that lead out of the folder. */
async function unpack(archive: string, folder: string): Promise<void> {
  const { unzipSync } = await import('fflate');
  const content = new Uint8Array(await (await phone.files.read(archive)).arrayBuffer());
  const files = Object.entries(unzipSync(content)).filter(([name]) => !name.endsWith('/'));
  if (!files.some(([name]) => name === 'index.html')) throw new Error('资源不完整');
  if (files.some(([name]) => name.startsWith('/'))) throw new Error('资源有误');
  for (const [name, bytes] of files)
    await phone.files.write(`${folder}/${name}`, new Blob([bytes as Uint8Array<ArrayBuffer>]));
}
