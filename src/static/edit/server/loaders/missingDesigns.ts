/*
 * Turns the three design flags of a product into load commands, one for each flag that is not set.
 * Nothing is sent here; the caller gets the commands to run.
 */
import type { ProductData } from '@edit/catalog/products/ProductData';
import type { LoadDataCommand } from '../http/LoadDataCommand';
import { FrameListLoadDataCommand } from './FrameListLoadDataCommand';
import { LeafListLoadDataCommand } from './LeafListLoadDataCommand';
import { StickListLoadDataCommand } from './StickListLoadDataCommand';

/** Loads the designs that a product offers, without those that are there. */
export function missingDesigns(product: ProductData): LoadDataCommand[] {
  const loads: LoadDataCommand[] = [];
  // With only framesSetted true, the result is the stick load and then the leaf load.
  if (!product.framesSetted) loads.push(new FrameListLoadDataCommand(product));
  if (!product.sticksSetted) loads.push(new StickListLoadDataCommand(product));
  if (!product.leafsSetted) loads.push(new LeafListLoadDataCommand(product));
  return loads;
}
