import type { TemplatePartData } from '@edit/catalog/templates/TemplatePartData';
import type { ProjectData } from '@edit/document/plan/ProjectData';

/** The templates of a plan's parts of these kinds, each once. */
export function templatesOf(plan: ProjectData, codes: readonly string[]): TemplatePartData[] {
  const parts = plan.parts.toArray().filter(({ code }) => codes.includes(code));
  return [...new Set(parts.map(({ template }) => template))].filter((template) => template != null);
}
