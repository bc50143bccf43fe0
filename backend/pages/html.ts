import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { Content } from '../calls/Endpoint';

/** Text that is markup already. */
export class Html {
  constructor(readonly text: string) {}
}

const ESCAPES: Readonly<Record<string, string>> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
};

function write(value: unknown): string {
  if (value instanceof Html) return value.text;
  if (Array.isArray(value)) return value.map(write).join('');
  return String(value ?? '').replace(/[&<>"']/g, (character) => ESCAPES[character]!);
}

/** Markup with values in it, which count as plain text unless they are markup or lists of it. */
export function html(parts: TemplateStringsArray, ...values: unknown[]): Html {
  return new Html(String.raw({ raw: parts }, ...values.map(write)));
}

/** @param path from this folder */
export const readStyle = (path: string): string => readFileSync(new URL(path, import.meta.url), 'utf8');

/** The product's visual language, and what the back end's own pages share. */
const STYLE = readStyle('../../src/shared/page/tokens.css') + readStyle('pages.css');

export interface PageParts {
  readonly title: string;
  readonly body: Html;
  /** For this kind of page alone. */
  readonly style?: string;
  /** Runs once the body is there. Written by us: values from outside belong into the body's attributes. */
  readonly script?: string;
  readonly status?: number;
}

/** A whole page. It runs its own script and no other, and sends nothing anywhere. */
export function page({ title, body, script = '', status = 200, style = '' }: PageParts): Content {
  const hash = createHash('sha256').update(script).digest('base64');
  const document = html`<!doctype html>
    <html lang="zh-CN">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width, initial-scale=1" />
        <meta name="referrer" content="no-referrer" />
        <link rel="icon" href="data:," />
        <title>${title}</title>
        ${new Html(`<style>${STYLE}${style}</style>`)}
      </head>
      <body>
        ${body} ${new Html(`<script>${script}</script>`)}
      </body>
    </html> `;
  return new Content('text/html; charset=utf-8', Buffer.from(document.text), {
    status,
    policy: `default-src 'none'; img-src * data:; style-src 'unsafe-inline'; script-src 'sha256-${hash}'; frame-src 'self'`,
  });
}

/**
 * Says in one sentence why there is nothing to see.
 * @param way on to another page
 */
export const refusalPage = (text: string, status: number, way: Html | string = ''): Content =>
  page({
    title: text,
    status,
    body: html`<main class="refusal">
      <svg viewBox="0 0 24 24" aria-hidden="true">
        <rect x="3.75" y="3.75" width="16.5" height="16.5" rx="1" />
        <path d="M10.5 3.75v16.5M13.5 3.75v16.5" />
      </svg>
      <p>${text}</p>
      ${way}
    </main>`,
  });
