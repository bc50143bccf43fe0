import { BaseData } from '@edit/framework/records/BaseData';
import { num, record, text } from '@edit/framework/records/record';

/** A category of the window library, one of three levels. */
export class ModelingTypeData extends record(BaseData, {
  label: text('label'),
  level: num('level', 0),
}) {
  declare children: ModelingTypeData[];
  /** The children without the one that stands for all: a saved model needs a real category. */
  declare childrenSave: ModelingTypeData[];
  declare parent: ModelingTypeData | null;

  constructor(raw?: object | string | null) {
    super(raw, 'modelingType');
  }

  protected override __initProp(): void {
    super.__initProp();
    this.children ??= [];
    this.childrenSave ??= [];
    this.parent ??= null;
  }
}
