import { TemplatePartData } from './TemplatePartData';

/** Base of the templates of areas that hold further parts. */
export class TemplateAreaVesselData extends TemplatePartData {
  static override readonly interfaces: readonly string[] = ['IPartParent'];

  /** Built together with the part of this template. */
  declare children: TemplatePartData[];

  protected override __initProp(): void {
    super.__initProp();
    this.children ??= [];
  }
}
