import type { TemplateOrderOptionData } from '@edit/catalog/templates/TemplateOrderOptionData';
import type { Module } from '@edit/codes/kinds';
import { OrderOptionData } from '@edit/document/parts/OrderOptionData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { assign } from '@edit/framework/records/assign';

/** Brings the questions that a frame or corner post is ordered with in line with the catalog. Answers stay. */
export class OptionCheckUtil extends NoInstance {
  /** Whether anything has changed that the answers depend on. */
  static update(host: Module, templates: readonly TemplateOrderOptionData[], isFirst: boolean): boolean {
    const asked = new Map(templates.filter(({ enabled }) => enabled).map((template) => [template.id, template]));
    const old = host.orderOptions ?? [];
    const kept = old.filter(({ templateID }) => asked.has(templateID));
    let hasChanged = kept.length < old.length;
    for (const option of kept) {
      const { label, order, variable } = asked.get(option.templateID)!;
      hasChanged ||= option.variable !== variable;
      assign(option, { label, order, variable });
      asked.delete(option.templateID);
    }
    const added = [...asked.values()].map((template) => {
      const option = new OrderOptionData(template.generateRaw());
      option.host = host;
      if (isFirst) option.planHostID = [host.id];
      return option;
    });
    if (kept.length < old.length || added.length) host.orderOptions = [...kept, ...added];
    return hasChanged || added.length > 0;
  }
}
