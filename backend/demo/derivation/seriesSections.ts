import type { DemoRecord } from '../DemoStore';
import type { Component, Schemes } from './schemes';
import type { Section } from './sections';

/** Options whose answers are catalog numbers: profiles of the casing. */
export const CASING_OPTIONS = ['btcl', 'btkb'];

/**
 * The profiles that a series has to load, each with the series' id. One that were missing would leave the edge
 * materials that name it without a match.
 */
export function deriveSeriesSections(
  seriesId: string,
  sections: readonly Section[],
  schemes: Schemes,
  budgets: readonly DemoRecord[],
  options: readonly DemoRecord[],
): Section[] {
  const own = <T extends DemoRecord>(list: readonly T[]): T[] => list.filter(({ sys_id }) => sys_id === seriesId);
  const components: Component[] = [
    ...own(schemes.frames).flatMap(({ positions }) => positions.flatMap(({ parts }) => parts)),
    ...own(schemes.transfers).flatMap(({ positions }) => positions.flatMap(({ parts }) => parts)),
    ...own(schemes.leaves).flatMap(({ fans }) => fans.flatMap(({ parts }) => parts)),
    ...own(schemes.mullions).flatMap(({ parts }) => parts),
    ...own(schemes.corners).flatMap(({ parts }) => parts),
    ...own(schemes.sashMullions).flatMap(({ parts }) => parts),
  ];
  const named = new Set<string>(components.flatMap(profilesOf));
  for (const { materiel_id, material_formula } of own(budgets)) {
    if (materiel_id) named.add(String(materiel_id));
    for (const number of quoted(String(material_formula ?? ''))) named.add(number);
  }
  for (const { param_code, param_list } of own(options))
    if (CASING_OPTIONS.includes(String(param_code)))
      String(param_list)
        .split(',')
        .forEach((number) => named.add(number));

  const found = sections.filter(({ id, codenum }) => named.has(id) || named.has(codenum));
  const halves = new Set(found.flatMap(({ mids = [] }) => mids));
  return sections
    .filter((section) => found.includes(section) || halves.has(section.id))
    .map((section) => ({ ...section, sys_id: seriesId }));
}

/** A bar's default profile and those that its rules may pick instead. */
export function profilesOf({ default_profile_id, expressions = [] }: Component): string[] {
  const picked = expressions.flatMap(({ statement }) => statement.split(/[?:]/).slice(1));
  return [...new Set([default_profile_id, ...picked.map((id) => id.trim()).filter((id) => id !== 'DEF')])];
}

/** Catalog numbers in a formula; clients load only those of two characters or more. */
export function quoted(formula: string): string[] {
  return [...formula.matchAll(/'([^']{2,})'/g)].map(([, number]) => number!);
}
