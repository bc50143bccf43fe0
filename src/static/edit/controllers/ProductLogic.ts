import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The choice of a product for a part. */
export class ProductLogic extends DWLogic {}
