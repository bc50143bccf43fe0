import { BomUtil } from '@edit/catalog/products/BomUtil';
import { BrandUtil } from '@edit/catalog/products/BrandUtil';
import { ProductUtil } from '@edit/catalog/products/ProductUtil';
import { parseMap } from '@edit/framework/records/VO';
import { LoadDataCommand } from '@edit/server/http/LoadDataCommand';
import type { Reply } from '@edit/server/http/Reply';
import { LibraryFlow } from '../library/LibraryFlow';
import { takeBuyer } from '../people';

/** What a customer has asked the platform for: it presets the product and the customer of the first plan. */
export class OrderIntensionLoadDataCommand extends LoadDataCommand {
  constructor(private readonly intentionID: string) {
    super({ revokable: false });
  }

  /** Only the platform has them, in both modes. */
  override processExecute(): void {
    const vars = { app: 'yc', fnn: 'getPurposeOne', id: this.intentionID };
    this.processLoad(`${this.config.cvnHost}mapi/index.php`, vars);
  }

  override processResult({ datas }: Reply): void {
    const { config } = this;
    const { bom, brand, modeling, product } = config;
    const wish = parseMap(datas);
    if (wish) {
      const { brand_id, sys_id, pro_id, buyer_name, buyer_phone, street } = wish;
      if (brand_id) {
        brand.brandID = String(brand_id);
        modeling.brand = brand.data = BrandUtil.retrieveData(brand.brandID);
      }
      if (sys_id) {
        bom.bomID = String(sys_id);
        modeling.bom = bom.data = BomUtil.retrieveData(bom.bomID);
      }
      if (pro_id) {
        product.productID = String(pro_id);
        modeling.product = product.data = ProductUtil.retrieveData(product.productID);
      }
      const text = (value: unknown): string => String(value ?? '');
      takeBuyer({ label: text(buyer_name), tel: text(buyer_phone), projectAddress: text(street) });
    }
    if (!product.data) this.logics.modeling.displayView(true, LibraryFlow.START, true);
    this.commandEnd();
  }
}
