/*
 * Builds the empty configuration that the catalog tests work on. Templates are registered first,
 * then new holders are put on a new DWConfig, which also becomes the shared instance. A later call
 * replaces that instance, so a reference kept from an earlier call no longer points to the current
 * one.
 */
import { HolderBomData } from '@edit/catalog/holders/HolderBomData';
import { HolderBrandData } from '@edit/catalog/holders/HolderBrandData';
import { HolderMaterialData } from '@edit/catalog/holders/HolderMaterialData';
import { HolderProductData } from '@edit/catalog/holders/HolderProductData';
import { HolderProfileData } from '@edit/catalog/holders/HolderProfileData';
import { HolderSapwoodData } from '@edit/catalog/holders/HolderSapwoodData';
import { HolderSchemeData } from '@edit/catalog/holders/HolderSchemeData';
import { HolderStoreData } from '@edit/catalog/holders/HolderStoreData';
import { registerTemplates } from '@edit/catalog/templates/registerTemplates';
import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import { DWConfig } from '@edit/framework/session/DWConfig';

/** A configuration with nothing but the catalog's holders, all empty. */
export function catalogConfig(): DWConfig {
  registerTemplates();
  // Caller and DWConfig.instance get the same object. The order part is a bare object with two
  // option collections and rec, so reading another field of it gives undefined.
  return (DWConfig.instance = Object.assign(new DWConfig(), {
    brand: new HolderBrandData(),
    bom: new HolderBomData(),
    product: new HolderProductData(),
    scheme: new HolderSchemeData(),
    profile: new HolderProfileData(),
    material: new HolderMaterialData(),
    sapwood: new HolderSapwoodData(),
    store: new HolderStoreData(),
    order: { foptions: new KeyedCollection(), coptions: new KeyedCollection(), rec: null } as never,
  }));
}
