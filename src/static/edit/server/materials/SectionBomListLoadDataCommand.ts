import type { BomData } from '@edit/catalog/products/BomData';
import { SERIES_SECTIONS } from './materialSources';
import { SectionsLoadCommand } from './SectionsLoadCommand';

/** The profiles imported into a series. What the server refuses is told in the list of notices. */
export class SectionBomListLoadDataCommand extends SectionsLoadCommand<BomData> {
  constructor(series: BomData) {
    super(SERIES_SECTIONS, series);
  }

  override processError(): void {
    this.noticeFailure();
  }

  override processEmpty(): void {
    this.noticeFailure();
  }

  override processDefault(): void {
    this.noticeFailure();
  }
}
