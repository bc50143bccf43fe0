import { UIDUtil } from '@edit/framework/utils/UIDUtil';
import { BaseData } from '@edit/framework/records/BaseData';
import { record, text } from '@edit/framework/records/record';

/** Base of the document's records: each has an id of its own, which no other record of the running editor repeats. */
export class SerialData extends record(BaseData, { name: text('name') }) {
  /** Whether the id is settled; a class whose `__initProp` leaves it alone keeps its id at later parses. */
  declare idInitialized: boolean;

  constructor(raw?: object | string | null, rootName = 'serial') {
    super(raw, rootName);
  }

  protected override __initProp(): void {
    super.__initProp();
    this.idInitialized = false;
  }

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    if (this.idInitialized) return;
    const { id } = this.data;
    if (id == null || id === '') this.data.id = UIDUtil.generate();
    else UIDUtil.regist(String(id));
    this.idInitialized = true;
  }
}
