/*
 * Builds the commands that load what belongs to a product and to its series, and can also run them
 * and make that product the session's current one. productLoads only creates commands; a caller
 * hands them to runLoads, as chooseProduct does.
 */
import type { ProductData } from '@edit/catalog/products/ProductData';
import type { DWCommand } from '@edit/framework/commands/DWCommand';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { SapwoodCornerListLoadDataCommand } from '@edit/server/materials/SapwoodCornerListLoadDataCommand';
import { SapwoodListLoadDataCommand } from '@edit/server/materials/SapwoodListLoadDataCommand';
import { SectionBomListLoadDataCommand } from '@edit/server/materials/SectionBomListLoadDataCommand';
import { BomLoadDetailCommand } from '@edit/server/products/BomLoadDetailCommand';
import { FrameListLoadDataCommand } from '@edit/server/schemes/FrameListLoadDataCommand';
import { LeafListLoadDataCommand } from '@edit/server/schemes/LeafListLoadDataCommand';
import { StickListLoadDataCommand } from '@edit/server/schemes/StickListLoadDataCommand';
import { runLoads } from '@edit/server/runLoads';

/** All that drawing and validating with a product takes. */
export function productLoads(product: ProductData): DWCommand[] {
  // The product has to be linked to its series already, as four of the seven commands work on the
  // series.
  const series = product.bom!;
  return [
    new FrameListLoadDataCommand(product),
    new StickListLoadDataCommand(product),
    new LeafListLoadDataCommand(product),
    new BomLoadDetailCommand(series),
    new SectionBomListLoadDataCommand(series),
    new SapwoodListLoadDataCommand(series),
    new SapwoodCornerListLoadDataCommand(series),
  ];
}

/** Loads a product and chooses it for what is drawn next. */
export async function chooseProduct(id: string): Promise<ProductData> {
  const { bom, brand, product } = DWConfig.instance;
  const chosen = product.list.get(id)!;
  await runLoads(productLoads(chosen));
  // The selection is set only after the loads are done, and brand and series are taken from the
  // product, so the three match.
  [brand.data, bom.data, product.data] = [chosen.brand, chosen.bom, chosen];
  return chosen;
}
