import { BaseData } from '@edit/framework/records/BaseData';

/** Base of the records that a scheme's components are described by. */
export class TemplateData extends BaseData {
  constructor(raw?: object | string | null) {
    super(raw, 'templete');
  }
}
