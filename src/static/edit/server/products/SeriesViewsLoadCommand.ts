import type { BomData } from '@edit/catalog/products/BomData';
import { parseMap } from '@edit/framework/records/VO';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { LoadDataCommand } from '../http/LoadDataCommand';
import type { Reply } from '../http/Reply';

/** What a series is shown with: addresses. */
export interface SeriesMedia {
  readonly picture: string;
  readonly details: readonly string[];
  readonly video: string;
}

/** The pictures and the film of a series. */
export class SeriesViewsLoadCommand extends LoadDataCommand {
  media: SeriesMedia | null = null;

  constructor(private readonly series: BomData) {
    super({ revokable: false });
  }

  override processExecute(): void {
    const store_id = StorageUtil.local.getItem('distribution_id') ?? '';
    this.processLoad(`${this.config.erpHost}api/index/setViews`, { pro_id: this.series.id, store_id }, { cache: true });
  }

  override processResult(reply: Reply): void {
    const { sys_img = '', detailedImgs, sys_video = '' } = parseMap(this.payloadOf(reply)) ?? {};
    const details = Array.isArray(detailedImgs) ? detailedImgs.map(String) : [];
    this.media = { picture: String(sys_img ?? ''), details, video: String(sys_video ?? '') };
    this.commandEnd();
  }
}
