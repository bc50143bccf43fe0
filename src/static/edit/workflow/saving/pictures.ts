import type { ProjectData } from '@edit/document/plan/ProjectData';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { HolePhotoUploadCommand } from '@edit/server/plans/HolePhotoUploadCommand';
import { runLoads } from '@edit/server/runLoads';

/** Pictures of a plan as data URLs; without a screen there are none. */
export interface PlanPictures {
  readonly thumb: string | null;
  readonly planform: string | null;
  readonly casing: string | null;
}

/** They show the plan as it is now. */
export async function takePictures(plan: ProjectData): Promise<PlanPictures> {
  const { planform: above, pocket, sketch } = ReferLogics.instance;
  const thumb = sketch.updateThumb(plan, true);
  above.update();
  const planform = above.screenshot(true);
  const casing = plan.mainFrame?.bordure ? pocket.screenshot() : null;
  await thumb;
  return { thumb: (plan.thumbData as string | null) || null, planform, casing };
}

/** The photo is a data address, which no server has yet. */
export const isHere = (photo: string): boolean => photo.startsWith('data:');

/** Uploads photos of the wall opening that were taken without a network. @returns whether the server has answered */
export async function bringPhotos(plan: ProjectData): Promise<boolean> {
  for (const photo of plan.holeList.filter(isHere)) {
    const load = new HolePhotoUploadCommand(photo);
    await runLoads([load]);
    if (load.lost) return false;
    if (load.address) plan.holeList = plan.holeList.map((other) => (other === photo ? load.address : other));
    else CVPrompt.show('洞口照片上传失败！');
  }
  return true;
}
