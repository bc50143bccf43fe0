import { randomBytes } from 'node:crypto';
import type { Call, Content } from '../../calls/Endpoint';
import { Refusal } from '../../calls/Refusal';
import { html, page, readStyle } from '../html';
import { readSheet, type Sheet } from './readSheet';
import { head, TEMPLATES } from './templates';

const STYLE = readStyle('print/print.css');

/** How long a sheet can be opened by the link that is passed on, in seconds. */
const SHARED_FOR = 7 * 24 * 3600;

export const SHARED = 'handle/shared';

/**
 * Apps that show this page print it, and pass it on, by its `report1_print`. The link to share is the address that the
 * frame has then, so it names the sheet by a token of its own and never by a session's key.
 */
const SCRIPT = `
const frame = document.getElementById('report1_printIFrame');
function report1_print() {
  frame.onload = () => frame.contentWindow.print();
  frame.src = frame.dataset.address;
}
document.querySelector('.print').addEventListener('click', report1_print);
`;

/** The foot of each printed page, with name, number and page count. */
const footer = (title: string, { number }: Sheet): string =>
  `@page { @bottom-left { content: "${title} ${number.replaceAll(/\W/g, '')}" } }`;

interface Subject {
  readonly template: string;
  readonly id: string;
  readonly isPlan: boolean;
}

function render(call: Call, { id, isPlan, template }: Subject, shared?: string): Content {
  const found = Object.hasOwn(TEMPLATES, template) ? TEMPLATES[template] : undefined;
  if (!found) throw new Refusal('打印模板不存在');
  const sheet = readSheet(call, id, isPlan);
  const store = call.backend.stores.find(call.member.store_id) ?? {};
  return page({
    title: `${found.title} ${sheet.number}`,
    style: STYLE + footer(found.title, sheet),
    script: shared ? SCRIPT : '',
    body: html`<main class="sheet">${head(found.title, sheet, store)} ${found.body(sheet)}</main>
      ${
        shared
          ? html`<button class="button first print">打印</button>
              <iframe id="report1_printIFrame" name="report1_printIFrame" data-address="${shared}" hidden></iframe>`
          : ''
      }`,
  });
}

function printSubject(call: Call, subject: Subject): Content {
  const { catalog, clock, db } = call.backend;
  const token = randomBytes(16).toString('hex');
  const shown = render(call, subject, `${catalog.base}${SHARED}/${token}`);
  const now = clock.now();
  db.run('DELETE FROM sheet WHERE expires <= ?', now);
  db.insert('sheet', {
    token,
    member: call.member.id,
    store_id: call.member.store_id,
    expires: now + SHARED_FOR,
    subject: JSON.stringify(subject),
  });
  return shown;
}

/** Templates of this server name the order, or the plan with "-plan" behind it, in the path. */
export function printByPath(call: Call): Content {
  const [, template, id, plan] = /^(.+?)-(\d+)(-plan)?$/.exec(call.fields.text('path')) ?? [];
  if (!id) throw new Refusal('打印地址无效');
  return printSubject(call, { template: template!, id, isPlan: plan !== undefined });
}

/** Those of the report server name it in the query. */
export function printByQuery(call: Call): Content {
  const { fields } = call;
  const [template, id] = [fields.text('rpx'), fields.id('id')];
  return printSubject(call, { template, id, isPlan: fields.text('ids') === 'plan' });
}

/** Answers a sheet that was passed on, with the rights of the member who did it. */
export function printShared(call: Call): Content {
  const { clock, db, members } = call.backend;
  const sheet = db.get<{ member: number; store_id: string; subject: string }>(
    'SELECT * FROM sheet WHERE token = ? AND expires > ?',
    call.fields.text('path'),
    clock.now(),
  );
  const member = sheet && members.find(sheet.member, sheet.store_id);
  const { backend, fields } = call;
  try {
    if (!member) throw new Refusal('链接已过期');
    return render({ backend, fields, member }, JSON.parse(sheet.subject) as Subject);
  } catch (error) {
    // The store can help, and a customer can't do anything else.
    throw error instanceof Refusal ? new Refusal(`${error.message}，请联系您的门店`) : error;
  }
}
