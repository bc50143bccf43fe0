import { ElMessageBox } from 'element-plus';
import 'element-plus/es/components/button/style/css';
import 'element-plus/es/components/message-box/style/css';
import '@edit/kit/kit.css';

/** Asks whether to change to the other account. */
export const ask = (own: string, other: string): Promise<boolean> =>
  ElMessageBox.confirm(`当前已登录“${own}”，此链接属于“${other}”，是否切换账号？`, '切换账号', {
    confirmButtonText: '切换账号',
    cancelButtonText: '保持当前账号',
    closeOnClickModal: false,
  }).then(
    () => true,
    () => false,
  );
