import type { Outcome } from '@phone/comm/files/settle';
import { closeDB, countTab, createTab, deleteTab, insertTab, openDB, selectTab, type UrlRow } from '@phone/comm/sql';
import { toast } from '@phone/comm/tooler';

/** Every operation on the local database, by hand. */
export class SqlModel {
  url = '';
  content = '';
  list: UrlRow[] = [];
  count = 0;
  page = 1;
  readonly size = 10;
  total = 1;

  private async tell<T>(work: Promise<Outcome<T>>, done: string): Promise<T | null> {
    const { suc, msg } = await work;
    toast(suc ? done : msg);
    return suc ? msg : null;
  }

  open = () => this.tell(openDB(), '连接数据库成功');
  close = () => this.tell(closeDB(), '关闭数据库成功');
  create = () => this.tell(createTab(), '创建表成功');
  insert = () => this.tell(insertTab(this.url, this.content), '插入表成功');
  clean = () => this.tell(deleteTab(), '删除表成功');

  async find(): Promise<void> {
    this.list = (await this.tell(selectTab(this.url), '查询表成功')) ?? this.list;
  }

  /** Adds the rows of the current page to those that are shown. */
  async loadPage(): Promise<void> {
    const counted = await countTab();
    if (!counted.suc) return;
    this.count = counted.msg[0]!.num;
    this.total = Math.ceil(this.count / this.size);
    this.list = [...this.list, ...((await this.tell(selectTab('', this.page, this.size), '查询表成功')) ?? [])];
  }

  async nextPage(): Promise<void> {
    if (++this.page <= this.total) await this.loadPage();
  }
}
