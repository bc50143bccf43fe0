import { ModelingTypeData } from '@edit/catalog/products/ModelingTypeData';
import { ModelingUtil } from '@edit/catalog/products/ModelingUtil';
import { type JsonMap, parseMap } from '@edit/framework/records/VO';
import { LoadDataCommand } from '../http/LoadDataCommand';
import type { Reply } from '../http/Reply';

/** The categories of the window library. Users choose from the second level on. */
export class ModelingTypesLoadDataCommand extends LoadDataCommand {
  constructor() {
    super({ revokable: false });
  }

  override processExecute(): void {
    this.processLoad(`${this.config.erpHost}api/window_type/getlist`, {}, { cache: true });
  }

  override processResult(reply: Reply): void {
    const raws = parseMap(this.payloadOf(reply))?.list;
    if (Array.isArray(raws)) {
      const { modeling } = this.config;
      const all = ModelingUtil.createEmptyModelingType(2);
      modeling.typesSave = (raws as JsonMap[]).flatMap((raw) => this.enter(raw, 1).children);
      modeling.types = [all, ...modeling.typesSave];
      modeling.typeMap.set(all.id, all);
    }
    this.commandEnd();
  }

  private enter({ children, ...raw }: JsonMap, level: number): ModelingTypeData {
    const type = new ModelingTypeData({ ...raw, level });
    this.config.modeling.typeMap.set(type.id, type);
    const below = Array.isArray(children) ? (children as JsonMap[]) : [];
    type.childrenSave = below.map((child) => this.enter(child, level + 1));
    const all = level === 2 ? [ModelingUtil.createEmptyModelingType(3)] : [];
    type.children = [...all, ...type.childrenSave];
    for (const child of type.children) child.parent = type;
    return type;
  }
}
