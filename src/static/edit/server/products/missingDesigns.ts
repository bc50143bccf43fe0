import type { ProductData } from '@edit/catalog/products/ProductData';
import type { LoadDataCommand } from '../http/LoadDataCommand';
import { FrameListLoadDataCommand } from '../schemes/FrameListLoadDataCommand';
import { LeafListLoadDataCommand } from '../schemes/LeafListLoadDataCommand';
import { StickListLoadDataCommand } from '../schemes/StickListLoadDataCommand';

/** Loads the designs that a product offers, without those that are there. */
export function missingDesigns(product: ProductData): LoadDataCommand[] {
  const loads: LoadDataCommand[] = [];
  if (!product.framesSetted) loads.push(new FrameListLoadDataCommand(product));
  if (!product.sticksSetted) loads.push(new StickListLoadDataCommand(product));
  if (!product.leafsSetted) loads.push(new LeafListLoadDataCommand(product));
  return loads;
}
