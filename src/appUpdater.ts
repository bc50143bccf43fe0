import { readData } from './comm/tooler';
import updateNew from './comm/updater/update-new';
import updateOld from './comm/updater/update-old';
import {
  getAppName,
  getCurVersion,
  getCurWgtVersion,
  isAscVersion,
  saveUpdateMessage,
} from './comm/updater/update-tools';
import { getHtmlPath, pagePath } from './pages/win/getHtmlPath';

/** Older bundles have an updater of their own. */
const THRESHOLD = '1.0.74';

/** Hands the check to the updater that knows the installed bundle, and doesn't wait for it. */
async function checkUpdate(): Promise<void> {
  if (readData('update') === '0') return saveUpdateMessage('已设置为不升级');
  const version = await getCurWgtVersion();
  if (!version) return saveUpdateMessage('无版本信息');
  const isOld = isAscVersion(version, THRESHOLD);
  saveUpdateMessage(isOld ? '使用旧版本升级程序' : '使用新版本升级程序');
  void (isOld ? updateOld : updateNew).checkUpdate();
}

/** Keeps the app up to date, and says what is installed. */
export const appUpdater = {
  checkUpdate,
  getHtmlPath,
  pagePath,
  get curName() {
    return getAppName();
  },
  get curVersion() {
    return getCurVersion();
  },
  get curWgtVersion() {
    return getCurWgtVersion();
  },
};
