/*
 * Checks series and products: what they derive from raw records, what they keep when details are
 * merged in later, and how a product finds a design to replace. Lists that are loaded separately
 * have a matching Setted flag, which tells an empty list from one that was never assigned. Brands
 * and series are looked up in the configuration, which is made anew before each test.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { BomData } from '@edit/catalog/products/BomData';
import { BomUtil } from '@edit/catalog/products/BomUtil';
import { BrandData } from '@edit/catalog/products/BrandData';
import { ProductData } from '@edit/catalog/products/ProductData';
import { ProductUtil } from '@edit/catalog/products/ProductUtil';
import { SchemeLeafData } from '@edit/catalog/schemes/SchemeLeafData';
import { SchemeStickData } from '@edit/catalog/schemes/SchemeStickData';
import { TemplateLeafData } from '@edit/catalog/templates/TemplateLeafData';
import type { DWConfig } from '@edit/framework/session/DWConfig';
import { catalogConfig } from '../catalogConfig';

let config: DWConfig;
beforeEach(() => void (config = catalogConfig()));

test('base lines of a series stand in the order of the list, not of the record', () => {
  expect(new BomData({ in_baseline: '1,3' }).inBaselineArr.map(({ value }) => value)).toEqual(['XQS', 'XJG']);
  expect(new BomData({}).inBaselineArr).toEqual([]);
});

test('details merged into a series leave what was loaded', () => {
  const bom = new BomData({ id: '11', MaterialsCountAccuracy: 3 });
  // Reading sections before they are assigned gives an empty list but must not mark them as set.
  expect([bom.accuracyLength, bom.accuracyPack, bom.sections, bom.sectionsSetted]).toEqual([2, 2, [], false]);
  bom.packs = [];
  bom.parse({ views: 5 }, false);
  // Assigning an empty list does count as set. The merge brings no MaterialsCountAccuracy, so the
  // accuracy of 2 derived earlier has to stay.
  expect([bom.packs, bom.packsSetted, bom.views, bom.accuracyLength]).toEqual([[], true, 5, 2]);
});

test('a series finds its brand once that is loaded', () => {
  const bom = new BomData({ brand_id: 10 });
  // The missing brand must not be remembered as null, or the lookup after loading would fail. The
  // number 10 finds the text key '10'.
  expect(bom.brand).toBeNull();
  config.brand.list.set('10', new BrandData({ id: '10' }));
  expect(bom.brand?.id).toBe('10');
});

test('series without their colours', () => {
  const bom = new BomData({ id: '11', multi_color: 1 });
  bom.materialsA = [{} as never];
  config.bom.list.set('11', bom);
  // With multi_color 1 the series needs both colour lists, and B is still missing. The unknown id
  // 99 has nothing to check and passes.
  expect([BomUtil.checkBomMaterials(['11']), BomUtil.checkBomMaterials(['99'])]).toEqual([false, true]);
  bom.materialsB = [{} as never];
  expect(BomUtil.checkBomMaterials(bom)).toBe(true);
});

describe('a product', () => {
  // Category and plate go into the raw record, but the type belongs to the part, so a template is
  // attached as well.
  const leaf = (category: string, plate = '', type = ''): SchemeLeafData => {
    const scheme = new SchemeLeafData({ leafall_type: category, tleafall_id: plate, shape: 'square' });
    scheme.part = new TemplateLeafData({ type });
    return scheme;
  };

  test('numbers its leaves by category', () => {
    const product = new ProductData();
    product.leafs = ['1', '0', '1', '2'].map((category) => leaf(category));
    // The two leaves of category '1' are counted 1 and 2 although another leaf stands between
    // them. The brights start again from 1.
    expect(product.actives.map(({ index }) => index)).toEqual([1, 2]);
    expect(product.brights.map(({ index }) => index)).toEqual([1]);
    expect([product.leafs.length, product.leafsSetted, product.framesSetted]).toEqual([4, true, false]);
  });

  test('replaces designs of the same plate, and none without one', () => {
    const product = new ProductData();
    const stick = (plate: string) => new SchemeStickData({ tframe_code: plate });
    product.sticks = [stick(''), stick('T01')];
    expect(ProductUtil.findReplacableStick(product, stick('T01'))).toBe(product.sticks[1]);
    // The product does hold a stick with an empty plate, yet two empty plates are no match.
    // Otherwise unrelated designs would replace each other.
    expect(ProductUtil.findReplacableStick(product, stick(''))).toBeNull();
    expect(ProductUtil.findReplacableFrame(product, null)).toBeNull();

    product.leafs = [leaf('1', 'S11', '0'), leaf('1', 'S11', '1')];
    // For leaves the plate alone is not enough: both have S11, and type '1' picks the second. Type
    // '2' finds none.
    expect(ProductUtil.findReplacableLeaf(product, leaf('1', 'S11', '1'))).toBe(product.leafs[1]);
    expect(ProductUtil.findReplacableLeaf(product, leaf('1', 'S11', '2'))).toBeNull();
  });
});
