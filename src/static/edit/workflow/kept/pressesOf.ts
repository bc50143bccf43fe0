import type { Placing, ProjectData, Unanswered } from '@edit/document/plan/ProjectData';
import { type JsonMap, parseMap } from '@edit/framework/records/VO';
import type { Fields } from '@edit/server/http/request';

/** Ids of the calls about a kept plan that got no answer. Earlier versions have kept the whole calls. */
export function pressesOf({ calls, record, unanswered }: JsonMap): Pick<ProjectData, 'placing' | 'unanswered'> {
  const { id = '', placing } = parseMap(record) ?? {};
  const sent = ((calls ?? []) as readonly (readonly [call: string, fields: Fields])[]).map(([, fields]) => fields);
  const pressOf = (isMeant: (fields: Fields) => unknown): string => String(sent.find(isMeant)?.request_id ?? '');
  const saveOf = (plan: unknown): string =>
    pressOf(({ editid, planid, schemeJSON }) => schemeJSON && (editid ?? planid ?? '') === plan);
  const added = pressOf(({ orderid, schemeJSON }) => orderid && !schemeJSON);
  return {
    placing: placing ? { ...(added && { press: added }), ...(placing as Placing) } : null,
    unanswered: (unanswered as Unanswered | undefined) ?? { own: saveOf(id), copy: id ? saveOf('') : '' },
  };
}
