import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { inEditor } from '@edit/framework/registries/inEditor';
import { PLAN_UPDATES } from '../PLAN_UPDATES';

/** What the user has to know of a plan that has just been opened. */
export class OpeningFindings extends inEditor(Object) {
  private readonly texts = new Set<string>();
  /** The plan has to be validated before anything that follows from it is trusted. */
  hasDoubts = false;

  add(text: string): void {
    this.texts.add(text);
  }

  /** As `add`, of something that may make the plan another one. */
  doubt(text: string): void {
    this.hasDoubts = true;
    this.add(text);
  }

  /** In one message: a further one would replace it. */
  tell(): void {
    const lock = ProjectUtil.retrieveLock();
    if (lock) return this.tellLock(lock);
    if (!this.texts.size) return;
    const validate = { label: '数据验证', callback: () => this.logics.toolBar.validate() };
    CVAlert.show('提示', [...this.texts].join('\n'), null, ...(PLAN_UPDATES.validate ? [validate] : []));
  }

  /** Whoever only wants to look goes on; a copy is the user's own. */
  private tellLock(lock: string): void {
    if (this.config.order.data?.open === false) return void CVPrompt.show(lock);
    const copy = { label: '复制方案', callback: () => this.logics.project.saveAs() };
    CVAlert.show('提示', `${lock}。可以复制一份，在自己的方案中修改。`, null, copy, {
      label: '仅查看',
      callback: null,
    });
  }
}
