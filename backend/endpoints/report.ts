import { type Call, Content, type Endpoints } from '../calls/Endpoint';

const EMPTY_GIF = new Content(
  'image/gif',
  Buffer.from('R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7', 'base64'),
);

const PARTS = ['message', 'file', 'line', 'column', 'func', 'navigator', 'url', 'app', 'stack'];
/** Number of reports that are kept, since anybody may send some. */
const KEPT = 1000;

function report({ backend, fields }: Call): void {
  const record = Object.fromEntries(PARTS.map((part) => [part, fields.text(part, Infinity).slice(0, 4000)]));
  const { db, clock } = backend;
  const id = db.insert('report', { time: clock.now(), record: JSON.stringify(record) });
  db.run('DELETE FROM report WHERE id <= ?', id - KEPT);
}

export const REPORT: Endpoints = {
  // The editor asks for a picture, since that works from any page and in any state.
  'files/wrong/add': {
    open: true,
    answer: (call) => {
      report(call);
      return EMPTY_GIF;
    },
  },
  'files/wrong/insert': {
    open: true,
    answer: (call) => {
      report(call);
      return 'ok';
    },
  },
};
