import { compressImage } from '../files/compressImage';
import type { FormPress, Outcome } from '../requests/press';
import { toast } from '../tooler';
import { createPreOrder } from './createPreOrder';

/** The form for an intention on a screen on its side. Its texts are on the labels, too. */
export class SideIntention {
  fields = { buyer_name: '', buyer_phone: '', address: '', remark: '' };
  /** Paths of small copies. */
  imgs: string[] = [];
  files: string[] = [];

  /** Adds pictures. Those that can't be shrunk are left out, and the user is told. */
  async addImages(paths: readonly string[]): Promise<void> {
    const outcomes = await Promise.all(paths.map(compressImage));
    const added = outcomes.flatMap(({ suc, msg }) => (suc ? [msg] : []));
    this.imgs = [...this.imgs, ...added];
    if (added.length < paths.length) toast(`${paths.length - added.length} 张图片无法读取，未添加`);
  }

  /** True when the order is there. */
  async submit(area_arr: readonly string[], { request_id }: FormPress = {}): Promise<Outcome> {
    const { address, buyer_name, buyer_phone, remark } = this.fields;
    const [, missing] = [
      [buyer_name, '顾客姓名'],
      [buyer_phone, '顾客电话'],
      [address, '工程地址'],
    ].find(([text]) => !text) ?? ['', ''];
    if (missing) {
      toast(`${missing}不能为空`);
      return false;
    }
    const wish = { ...this.fields, area_arr, site: '', street: address, order_message: remark, request_id };
    return createPreOrder(wish, [...this.imgs, ...this.files], { loading: '上传中', timeout: 24_000 });
  }
}
