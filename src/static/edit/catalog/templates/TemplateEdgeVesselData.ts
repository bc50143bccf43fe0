import { TemplateEdgeData } from './TemplateEdgeData';
import type { TemplatePartData } from './TemplatePartData';

/** Base of the templates of parts along an edge that hold further parts. */
export class TemplateEdgeVesselData extends TemplateEdgeData {
  static override readonly interfaces: readonly string[] = ['IPartParent'];

  declare children: TemplatePartData[];

  protected override __initProp(): void {
    super.__initProp();
    this.children ??= [];
  }
}
