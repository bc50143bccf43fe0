import { AbstractError } from '@edit/framework/errors/errors';
import { BaseData } from '@edit/framework/records/BaseData';

/** Base of the records that users pick by name and picture. */
export class ResourceData extends BaseData {
  constructor(raw?: object | string | null, rootName = 'resource') {
    super(raw, rootName);
  }

  get label(): string {
    throw new AbstractError('label');
  }

  set label(_value: string) {}

  /** An address, or the loaded picture itself. */
  get image(): unknown {
    throw new AbstractError('image');
  }

  /** What kind of thing this is: a ResourceCode. */
  get code(): string {
    throw new AbstractError('code');
  }
}
