import { BaseData } from '@edit/framework/records/BaseData';
import { formulaText } from '@edit/framework/records/formulaText';
import { flag, num, record, text, toggle } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { OrderOptionValueUtil } from './OrderOptionValueUtil';

/** A question that a series or a corner post asks when a window is ordered. */
export class TemplateOrderOptionData extends record(BaseData, {
  label: text('name'),
  order: num('sn'),
  /** Formulas read the answer by this name. */
  variable: text('param_code'),
  optionType: text('type', '2'),
  /** "1" and "3" the answer is chosen, or typed in when there are no choices; "2" it is typed in. */
  editType: text('editType', '1'),
  /** 1 asked by the series, 2 by a corner post. */
  originate: num('originate', 1),
  enabled: flag('is_use', true),
  showPosition: text('showPosition', '1'),
  propertyA: text('propertyA'),
  propertyB: text('propertyB'),
  propertyC: text('propertyC'),
  propertyD: text('propertyD'),
  isOptionRequired: toggle('isOptionRequired', true),
}) {
  declare private choices?: readonly (number | string)[];

  constructor(raw?: object | string | null) {
    super(raw, 'orderOption');
  }

  protected override __initProp(): void {
    super.__initProp();
    this.choices = undefined;
  }

  get propertyE(): string {
    return this.stored('propertyE').trim();
  }

  get propertyF(): string {
    return this.stored('propertyF').trim();
  }

  get valueDefault(): number | string {
    return OrderOptionValueUtil.convertValue(this.data.param_def);
  }

  get valueOptions(): readonly (number | string)[] {
    return (this.choices ??= OrderOptionValueUtil.convertOptions(this.stored('param_list')));
  }

  get valueOptionsProvider(): readonly (number | string)[] {
    return this.valueOptions;
  }

  /** Yields the choices, in the one-line form that the formula parser reads. */
  get formula(): string {
    return formulaText(this, 'formula').trim().replaceAll('\n', '');
  }

  /** What the option of a frame or corner post starts with. */
  generateRaw(): JsonMap {
    return {
      label: this.label,
      order: this.order,
      value: this.valueDefault,
      originate: this.originate,
      optionType: this.optionType,
      editType: this.editType,
      variable: this.variable,
      templateID: this.id,
      showPosition: this.showPosition,
      propertyA: this.propertyA,
      propertyB: this.propertyB,
      propertyC: this.propertyC,
      propertyD: this.propertyD,
      propertyE: this.propertyE,
      propertyF: this.propertyF,
      isOptionRequired: this.isOptionRequired,
    };
  }

  private stored(key: string): string {
    return this.getProperty(key) as string;
  }
}
