import { DWCommand } from '@edit/framework/commands/DWCommand';

/** Adds a photo of the hole in the wall to the open plan. */
export class HolePhotoAddCommand extends DWCommand {
  /** @param photo its address */
  constructor(private readonly photo: string) {
    super();
  }

  override processExecute(): void {
    const plan = this.config.project.data!;
    plan.holeList = [...plan.holeList, this.photo];
  }
}
