import { PagedList } from '../PagedList';
import { askPlatform } from '../requests/askPlatform';
import type { Fields, ReplyEnvelope, Result } from '../requests/plusHttp';
import { errorOf, isSuccess } from '../requests/plusHttp';
import { toast } from '../tooler';

export interface Video {
  readonly id: string;
  /** Address of its picture. */
  readonly v_image?: string;
  readonly video_name?: string;
  /** "03:20" */
  readonly videotime?: string;
  /** How often it was watched. */
  readonly view?: string | number;
}

export const CATEGORIES = [
  { label: '门窗设计', value: 1 },
  { label: '订单管理', value: 6 },
] as const;

const ORDER = { order_str: 'recommend', order_sc: 'asc' };

/** Films about the app, by category. */
export class Tutorials {
  /** Address of the film that is playing. */
  src = '';
  readonly list: PagedList<Video>;

  constructor(private readonly pagenum: number) {
    this.list = new PagedList<Video>({
      tab: CATEGORIES[0].value,
      tabFields: (v_type) => ({ v_type }),
      ask: (fields) => this.ask(fields),
    });
  }

  /** These lists name their pages in their own way. */
  private async ask({ currentPage: currpage, ...fields }: Fields): Result<ReplyEnvelope> {
    const reply = await askPlatform('video', 'getList', { ...fields, currpage, pagenum: this.pagenum, ...ORDER });
    const { datas } = reply?.data ?? {};
    if (!reply || !isSuccess(reply.data) || !datas) return reply;
    return { data: { code: 200, datas: { ...datas, pagination: { totalpage: datas.total_page_num } } } };
  }

  async watchVideo(id: string): Promise<void> {
    const reply = await askPlatform('video', 'getListOne', { v_type: this.list.tab, id, ...ORDER });
    if (!reply) return;
    const url = isSuccess(reply.data) && reply.data.datas?.url;
    if (url) this.src = url;
    else toast(errorOf(reply.data));
  }

  onClose(): void {
    this.src = '';
  }
}
