import type { Call, Endpoints } from '../calls/Endpoint';
import { Refusal } from '../calls/Refusal';
import type { DemoRecord } from '../demo/DemoStore';

const films = ({ backend, fields }: Call): readonly DemoRecord[] =>
  backend.catalog.tables.films.filter(({ v_type }) => v_type === (fields.id('v_type') || '1'));

/** These lists name their pages in their own way. */
function list(call: Call): object {
  const { fields } = call;
  const size = Math.max(1, Math.trunc(fields.number('pagenum') ?? 10));
  const start = (Math.max(1, Math.trunc(fields.number('currpage') ?? 1)) - 1) * size;
  const all = films(call);
  return {
    list: all.slice(start, start + size).map(({ url, ...film }) => film),
    total_page_num: Math.ceil(all.length / size),
  };
}

export const TUTORIALS: Endpoints = {
  'video/getList': list,
  'video/getListOne': (call) => {
    const film = films(call).find(({ id }) => id === call.fields.id('id'));
    if (!film) throw new Refusal('视频不存在');
    return { url: film.url };
  },
};
