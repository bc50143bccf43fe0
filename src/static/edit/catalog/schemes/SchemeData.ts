import { AbstractError } from '@edit/framework/errors/errors';
import { link, num, record } from '@edit/framework/records/record';
import { ResourceData } from '../materials/ResourceData';
import type { BomData } from '../products/BomData';
import { BomUtil } from '../products/BomUtil';
import type { BrandData } from '../products/BrandData';
import { ProductUtil } from '../products/ProductUtil';

/** Base of the catalog's designs, each of one kind of part. */
export class SchemeData extends record(ResourceData, {
  /** 1 published, 0 withdrawn. */
  ispublish: num('ispublish', 1),
  product: link('pro_id', (id) => ProductUtil.retrieveData(id)),
}) {
  get type(): string {
    return this.code;
  }

  /** The catalog's number of the design. */
  get number(): string {
    throw new AbstractError('number');
  }

  /** The series: the product's, or the one the design names itself. */
  get bom(): BomData | null {
    const { product } = this;
    return product ? product.bom : BomUtil.retrieveData(this.getProperty('sys_id') as string);
  }

  get brand(): BrandData | null {
    return this.bom?.brand ?? null;
  }
}
