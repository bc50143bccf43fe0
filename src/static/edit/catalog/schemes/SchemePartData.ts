import type { TemplatePartData } from '../templates/TemplatePartData';
import { SchemeData } from './SchemeData';

/** A design that parts are built from, one template for each of its components. */
export class SchemePartData extends SchemeData {
  /**
   * The main template first, then the others as their loader makes them. Loaders only append: lookups keep an index
   * of the list.
   */
  declare templates: TemplatePartData[];
  /** The main template. */
  declare part: TemplatePartData | null;

  // A transfer scheme is read again after leaves have added their templates to it.
  protected override __initProp(): void {
    super.__initProp();
    this.templates ??= [];
    this.part ??= null;
  }

  override toString(): string {
    return `[ID:${this.id}, 名称:${this.label}]`;
  }
}
