import type { BomData } from '@edit/catalog/products/BomData';
import type { BrandData } from '@edit/catalog/products/BrandData';
import type { ModelingData } from '@edit/catalog/products/ModelingData';
import type { SeriesMedia } from '@edit/server/products/SeriesViewsLoadCommand';
import type { Panel } from './Panel';

/** A brand with those of its series that are listed. */
export interface ListedBrand {
  readonly brand: BrandData;
  readonly series: readonly BomData[];
}

/** The browser of brands, series, products and the models of the window library. */
export interface LibraryPanel extends Panel {
  /** "modeling" for the whole library, "design" to choose another product for the design, "selectShortcut" for a frame. */
  changeState(state: string): void;
  /** @param isSearched only some of them are shown */
  initLoadData(brands: readonly ListedBrand[], isSearched?: boolean): void;
  /** What is chosen, marked or offered in the tree and the filters has changed. */
  updateTree(): void;
  /** Tells of a series. Its pictures come later. */
  displayBom(series: BomData | null, media: SeriesMedia | null): void;
  /** A page of models has been asked for. */
  setLoading(page: number): void;
  /** @param models come below those of the pages before */
  setModels(models: readonly ModelingData[], page: number, total: number): void;
  setFailure(reason: string): void;
}
