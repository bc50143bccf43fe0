import { VO } from './VO';

/** Base of the records of plans and catalogs. */
export class BaseData extends VO {
  constructor(raw?: object | string | null, rootName = 'base') {
    super(raw, rootName);
  }
}
