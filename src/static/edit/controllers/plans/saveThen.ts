import type { ProjectData } from '@edit/document/plan/ProjectData';
import { CommandEvent } from '@edit/framework/events/CommandEvent';
import { DWPresenter } from '@edit/framework/session/DWPresenter';
import { type SaveOptions, ProjectSaveCommand } from '@edit/workflow/saving/ProjectSaveCommand';

/** Saves the open plan. @param then also after a save that has failed */
export function saveThen(plan: ProjectData, options: SaveOptions = {}, then = (): void => {}): void {
  const save = new ProjectSaveCommand(plan, options);
  const go = (): void => {
    save.removeEventListener(CommandEvent.COMMAND_END, go);
    then();
  };
  save.addEventListener(CommandEvent.COMMAND_END, go);
  DWPresenter.instance.execute(save);
}
