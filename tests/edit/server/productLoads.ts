import type { ProductData } from '@edit/catalog/products/ProductData';
import type { DWCommand } from '@edit/framework/commands/DWCommand';
import { BomLoadDetailCommand } from '@edit/server/loaders/BomLoadDetailCommand';
import { FrameListLoadDataCommand } from '@edit/server/loaders/FrameListLoadDataCommand';
import { LeafListLoadDataCommand } from '@edit/server/loaders/LeafListLoadDataCommand';
import { SapwoodCornerListLoadDataCommand } from '@edit/server/loaders/SapwoodCornerListLoadDataCommand';
import { SapwoodListLoadDataCommand } from '@edit/server/loaders/SapwoodListLoadDataCommand';
import { SectionBomListLoadDataCommand } from '@edit/server/loaders/SectionBomListLoadDataCommand';
import { StickListLoadDataCommand } from '@edit/server/loaders/StickListLoadDataCommand';

/** All that drawing and validating with a product takes. */
export function productLoads(product: ProductData): DWCommand[] {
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
