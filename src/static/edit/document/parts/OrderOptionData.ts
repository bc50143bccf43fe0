import type { TemplateOrderOptionData } from '@edit/catalog/templates/TemplateOrderOptionData';
import { TemplateUtil } from '@edit/catalog/templates/TemplateUtil';
import type { Module } from '@edit/codes/kinds';
import { flag, list, num, record, text } from '@edit/framework/records/record';
import { SerialData } from '../graph/SerialData';
import { OrderOptionUtil } from './OrderOptionUtil';
import { PartUtil } from './PartUtil';

type Computed = 'propertyA' | 'propertyB' | 'propertyE' | 'propertyF';

/** A question about a frame or corner post that is answered before it is ordered. */
export class OrderOptionData extends record(SerialData, {
  hostID: text('hostID'),
  /** Module number of the host when the option was attached. */
  hostBale: text('hostBale'),
  planHostID: list<string>('planHostID'),
  /** 1 asked by the series, 2 by the design of the corner post. */
  originate: num('originate', 1),
  /** "1" and "3" the answer is chosen, or typed in when there are no choices; "2" it is typed in. */
  editType: text('editType', '1'),
  label: text('label'),
  order: num('order'),
  /** Formulas read the answer by this name. */
  variable: text('variable'),
  /** -1 for an answer that was derived from others. */
  templateID: text('templateID'),
  /** "2" marks the casing among the options "btlx"; "3" keeps an option out of the panels. */
  showPosition: text('showPosition'),
  propertyC: text('propertyC'),
  propertyD: text('propertyD'),
  isOptionRequired: flag('isOptionRequired'),
}) {
  constructor(raw?: object | string | null) {
    super(raw, 'orderOption');
  }

  get host(): Module | null {
    return this.getLink('hostID', (id) => PartUtil.retrieveData(id)) as Module | null;
  }

  set host(value: Module | null) {
    this.setLink('hostID', value);
    this.setProperty('hostBale', value?.bale);
  }

  /** The answer. */
  get value(): number | string {
    return (this.data.value as number | string | null | undefined) ?? '';
  }

  set value(value: number | string) {
    this.setProperty('value', OrderOptionUtil.convertValue(value));
  }

  get template(): TemplateOrderOptionData | null {
    return TemplateUtil.retrieveOrderOption(this.templateID, this.originate);
  }

  /** What may be answered. */
  get options(): readonly (number | string)[] | null {
    return OrderOptionUtil.retrieveOrderOptions(this);
  }

  get propertyA(): number | string {
    return this.computed('propertyA');
  }

  set propertyA(value: number | string) {
    this.setProperty('propertyA', value);
  }

  get propertyB(): number | string {
    return this.computed('propertyB');
  }

  set propertyB(value: number | string) {
    this.setProperty('propertyB', value);
  }

  get propertyE(): number | string {
    return this.computed('propertyE');
  }

  set propertyE(value: number | string) {
    this.setProperty('propertyE', value);
  }

  get propertyF(): number | string {
    return this.computed('propertyF');
  }

  set propertyF(value: number | string) {
    this.setProperty('propertyF', value);
  }

  private computed(name: Computed): number | string {
    const { template } = this;
    return OrderOptionUtil.retrievePropertyValue(this, template ? template[name] : (this.getProperty(name) as string));
  }
}
