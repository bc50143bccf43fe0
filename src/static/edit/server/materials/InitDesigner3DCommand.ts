import { DWCommand } from '@edit/framework/commands/DWCommand';

/** Notes the pictures that every 3D view starts with. The first view loads them: many sessions never have one. */
export class InitDesigner3DCommand extends DWCommand {
  constructor() {
    super({ revokable: false });
  }

  override processExecute(): void {
    this.config.threed.baseTextures = {
      wall: 'assets/texture/wall.jpg',
      glass: 'assets/texture/glass.png',
      yarn: 'assets/texture/yarn.png',
      sill: 'assets/texture/sill.jpg',
      profile: 'assets/texture/black.jpg',
      normal: 'assets/texture/normal.jpg',
    };
  }
}
