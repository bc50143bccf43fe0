import { ProfileSectionData } from '@edit/catalog/materials/ProfileSectionData';
import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import type { NoticeData, NoticeType } from '@edit/framework/messages/NoticeData';
import { StorageUtil } from '@edit/framework/session/StorageUtil';

/** One line of the notice panel. */
export interface NoticeRow {
  sort: number;
  type: NoticeType;
  color: string;
  label: string;
  originate: string;
  bale: string;
  message: string;
}

/** The gravest first. */
const LOOKS: Readonly<Record<NoticeType, { color: string; label: string }>> = {
  error: { color: '#e50000', label: '×' },
  warnErr: { color: '#ff5a22', label: '!!' },
  warning: { color: '#ff8400', label: '!' },
  notice: { color: '#41b311', label: '√' },
  info: { color: '#1890ff', label: '-' },
};

const TYPES = Object.keys(LOOKS);

/** Notices of one calculation arrive in a burst; the panel gets them together. */
const BURST = 30;

/** The list of findings about the design: all since it was last edited or checked. */
export class NoticeLogic extends DWLogic {
  /** The store for which no notices are shown, if any. */
  noticeMutedStoreId = (import.meta.env?.VITE_NOTICE_MUTED_STORE_ID as string | undefined) ?? '';
  private held: NoticeData[] | null = null;
  private shown = true;
  private flushing: ReturnType<typeof setTimeout> | undefined;

  /** Holds back what synchronous work has to say, for later. */
  collect(work: () => void): readonly NoticeData[] {
    const held: NoticeData[] = (this.held = []);
    try {
      work();
    } finally {
      this.held = null;
    }
    return held;
  }

  tip(notice: NoticeData): void {
    if (this.held) return void this.held.push(notice);
    if (this.noticeMutedStoreId && StorageUtil.local.getItem('store_id') === this.noticeMutedStoreId) return;
    const { notices } = this.config;
    const isTold = notices.some(({ part, message }) => part === notice.part && message === notice.message);
    if (!isTold) notices.push(notice);
    const panel = this.views.notice;
    if (panel) {
      if (this.shown) panel.visible = true;
      panel.currentState = 'expand';
    }
    clearTimeout(this.flushing);
    this.flushing = setTimeout(() => this.flush(), BURST);
  }

  private flush(): void {
    this.flushing = undefined;
    const rows = this.config.notices.map((notice): NoticeRow => {
      const { sort, type, originate, message } = notice;
      return { sort, type, ...LOOKS[type], originate, bale: this.getBale(notice), message };
    });
    if (this.shown)
      this.views.notice?.setData(rows.sort((a, b) => a.sort - b.sort || TYPES.indexOf(a.type) - TYPES.indexOf(b.type)));
  }

  /** Shows the list again. @returns whether there is anything in it */
  unfold(): boolean {
    if (this.config.notices.length) this.flush();
    return this.config.notices.length > 0;
  }

  /** Removes all notices, since the design has changed. */
  clear(): void {
    this.keep([]);
  }

  /** Removes what a check finds again. Notices of what was done to the plan stay. */
  clearFindings(): void {
    this.keep(this.config.notices.filter(({ type }) => type === 'notice'));
  }

  private keep(notices: NoticeData[]): void {
    this.config.notices = notices;
    if (notices.length) return void this.flush();
    clearTimeout(this.flushing);
    const panel = this.views.notice;
    if (!panel) return;
    panel.visible = false;
    panel.currentState = 'packup';
  }

  /** Shows the list, or hides it while another view covers the drawing. */
  displayView(visible: boolean): void {
    this.shown = visible;
    const panel = this.views.notice;
    if (panel) panel.visible = visible && this.config.notices.length > 0;
  }

  getTypeColor({ type }: NoticeData): string {
    return LOOKS[type].color;
  }

  getTypeLabel({ type }: NoticeData): string {
    return LOOKS[type].label;
  }

  /** What a notice is about, with the numbers of its modules. */
  getBale({ part }: NoticeData): string {
    if (!part) return '';
    const name = `名称：${part.label}`;
    if (part instanceof ProfileSectionData) return `${name}，编号：${part.number}`;
    if (!('bale' in part)) return name;
    if (!isPart(part, PartCode.LEAF)) return `${name}，模块编号：${part.bale}`;
    const bales = (PartUtil.retrieveFansByLeaf(part) ?? []).map((fan) => fan.bale);
    bales.sort((a, b) => a.localeCompare(b, 'en', { numeric: true }));
    return `${name}模块编号：${bales.length > 1 ? `[${bales.join()}]` : bales.join()}`;
  }
}
