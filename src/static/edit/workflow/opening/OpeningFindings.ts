import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { inEditor } from '@edit/framework/registries/inEditor';

/** What the user has to know of a plan that has just been opened. */
export class OpeningFindings extends inEditor(Object) {
  private readonly texts = new Set<string>();
  /** The plan has to be validated before anything that follows from it is trusted. */
  hasDoubts = false;

  /** Adds a finding because of which the plan has to be validated. */
  doubt(text: string): void {
    this.hasDoubts = true;
    this.texts.add(text);
  }

  /** In one message: a further one would replace it. */
  tell(): void {
    const lock = ProjectUtil.retrieveLock();
    if (lock) return void CVPrompt.show(lock);
    if (!this.texts.size) return;
    const validate = { label: '数据验证', callback: () => this.logics.toolBar.validate() };
    CVAlert.show('提示', [...this.texts].join('\n'), null, validate);
  }
}
