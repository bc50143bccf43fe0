import type { ProductData } from '@edit/catalog/products/ProductData';
import type { Panel } from './Panel';

export interface NavigatorPanel extends Panel {
  /** The open tab; its type is a NavigatorListType. */
  readonly selectedItem: { readonly type: string };
  cleanSelected(): void;
  /** The photos of wall openings have changed. */
  updateState(): void;
  /** Shows a tab's list anew. */
  updateData(type: string): void;
  /** Names the product that parts are added from. */
  updateName(product: ProductData | null): void;
}
