import { BaseData } from '@edit/framework/records/BaseData';
import { record, text } from '@edit/framework/records/record';

/** How much of a packing material a frame or corner post takes. */
export class PackData extends record(BaseData, {
  label: text('name'),
  /** The corner design that the rule is for. */
  turnId: text('turn_id'),
  /** Yields the quantity. */
  formula: text('formula'),
}) {
  constructor(raw?: object | string | null) {
    super(raw, 'pack');
  }

  /** Rules have none. */
  override get id(): string {
    return '';
  }

  override set id(_value: string) {}
}
