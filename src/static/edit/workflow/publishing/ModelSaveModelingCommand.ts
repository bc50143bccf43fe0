import type { ModelingTypeData } from '@edit/catalog/products/ModelingTypeData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import type { Fields } from '@edit/server/http/request';
import { holeFields, productFields } from './modelFields';

const MORE = 99;

/** Writes the record of a plan as a model of the window library, which takes none from the editor yet. */
export class ModelSaveModelingCommand extends DWCommand {
  record: Fields = {};

  /**
   * @param type a category of the second or third level
   * @param split number of partitions, or "更多"
   */
  constructor(
    private readonly project: ProjectData,
    private readonly label: string,
    private readonly type: ModelingTypeData,
    private readonly split: string,
  ) {
    super({ revokable: false });
  }

  override processExecute(): void {
    const { config, project, split } = this;
    const { modelingID } = config.modeling;
    this.record = {
      key: config.key,
      planname: this.label,
      leaf_split: split === '更多' ? MORE : Number(split),
      ...(modelingID && { editid: modelingID }),
      ...categoryFields(this.type),
      ...(project.mainFrame && { ...productFields(project), ...holeFields(project) }),
    };
    project.version = config.version.version;
    CVPrompt.show('保存失败！');
  }
}

/** The category and those above it. */
function categoryFields(type: ModelingTypeData): Fields {
  const fields: Record<string, string> = {};
  for (let each: ModelingTypeData | null = type; each?.level; each = each.parent)
    fields[`${each.level}category_id`] = each.id;
  return fields;
}
