import { BRAND, PRODUCTS, SERIES } from '../definitions/catalog';
import type { DemoRecord } from '../DemoStore';
import { brandPicture } from '../painter/brandPicture';
import { productPicture } from '../painter/catalogPictures';
import type { DemoFiles } from './DemoFiles';

export function deriveTree(files: DemoFiles) {
  const products = PRODUCTS.map(({ kind, without, ...product }, i) => ({
    ...product,
    pro_img: files.picture(`product/${product.id}`, () => productPicture(kind)),
    distribution_id: BRAND.distribution_id,
    // Without it the plan view would swap its two room labels.
    angle: 1,
    is_height: 2,
    ispublish: 1,
    sn: i + 1,
  }));
  const series = SERIES.map((record, i) => ({
    ...record,
    brand_id: BRAND.id,
    // Brands that also list the series. Clients search in this text, so it must be there.
    fs_brand_id: '',
    distribution_id: BRAND.distribution_id,
    ispublish: 1,
    sn: i + 1,
    sys_img: products.find(({ sys_id }) => sys_id === record.id)!.pro_img,
  }));
  const brand = {
    ...BRAND,
    brand_logo: files.picture('brand/logo', brandPicture),
    // The first record of an id is the one that clients keep, so the tree carries full ones.
    productsys: series.map((record) => ({
      ...record,
      products: products.filter(({ sys_id }) => sys_id === record.id),
    })),
  };
  return { brands: [brand] as DemoRecord[], series, products };
}
