import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import type { Fields } from '@edit/server/http/request';
import { designText, holeFields, productFields } from './modelFields';

/** Categories of a library entry that wasn't sorted. */
const UNSORTED = '999';

/** Writes the entry that a plan would have in the window library of the store's own server, which takes none yet. */
export class ModelSaveERPCommand extends DWCommand {
  record: Fields = {};

  constructor(private readonly project: ProjectData) {
    super({ revokable: false });
  }

  override processExecute(): void {
    const { project } = this;
    this.record = {
      key: this.config.key,
      planname: project.label || ProjectUtil.createName(),
      leaf_split: UNSORTED,
      '3category_id': UNSORTED,
      '2category_id': UNSORTED,
      '1category_id': UNSORTED,
      ...(project.mainFrame && { ...productFields(project), ...holeFields(project), planid: project.id }),
      schemeJSON: designText(project),
    };
    CVPrompt.show('模型发布失败！');
  }
}
