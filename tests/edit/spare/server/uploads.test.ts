import { afterEach, describe, expect, test, vi } from 'vitest';
import { HTTPUtil } from '@edit/server/http/HTTPUtil';
import { MultipartCommand } from '@edit/spare/server/MultipartCommand';
import type { UploadForm } from '@edit/spare/server/MultipartUtil';
import { openSession } from '@tests/fixtures/session';
import { until } from '@tests/fixtures/until';

afterEach(() => vi.unstubAllGlobals());

const ADDRESS = 'http://elsewhere.test/upload';

function form(fields: Record<string, string>, free = vi.fn()): UploadForm {
  const data = new FormData();
  for (const [name, value] of Object.entries(fields)) data.set(name, value);
  return {
    url: ADDRESS,
    request: { url: ADDRESS, data },
    forEach: (visit) => Object.values(fields).forEach(visit),
    free,
  };
}

describe('uploads', () => {
  class Upload extends MultipartCommand {
    readonly results: unknown[] = [];

    constructor(private readonly sent: UploadForm) {
      super();
    }

    override processExecute(): void {
      this.processLoad(this.sent);
    }

    override processResult({ datas }: { datas?: unknown }): void {
      this.results.push(datas);
    }
  }

  const url = `\n${ADDRESS}`;
  test.each([
    ['a good reply', '{"code":"200","datas":7}', [7], []],
    ['a refusal', '{"code":400,"datas":{"error":"名称重复"}}', [], [`400：名称重复${url}`]],
    ['an unknown code', '{"code":500}', [], []],
    ['nothing', '', [], [`302: 返回数据为空，请检查url：${url}`]],
    ['a page instead of a reply', '<html>', [], [`302: 返回数据为空，请检查url：${url}`]],
    ['no answer', null, [], ['301： 不能连接服务器，请检查本地设置，服务器，防火墙，以及网络是否连通！\nurl:客厅窗\n']],
  ])('%s ends the command and releases the form', async (_case, body, results, messages) => {
    const { config, alerts, prompts } = openSession();
    config.key = 'secret';
    const sent = vi.fn(async (_url: string, _init: { body: FormData }) => {
      if (body === null) throw new TypeError('failed');
      return new Response(body);
    });
    vi.stubGlobal('fetch', sent);
    const free = vi.fn();
    const upload = new Upload(form({ key: 'secret', planname: '客厅窗' }, free));
    upload.execute();
    await until(() => expect(upload.executing).toBe(false));
    expect(upload.results).toEqual(results);
    expect([...prompts, ...alerts.map(({ title, msg }) => `${title} ${msg}`)]).toEqual(messages);
    expect(free).toHaveBeenCalledOnce();
    // The key stays with the session's own servers.
    expect([...sent.mock.calls[0]![1].body.keys()]).toEqual(['planname']);
  });

  test('each upload ends: cancelled, replaced by another, or without anything to send', () => {
    const { alerts } = openSession();
    vi.stubGlobal('fetch', () => new Promise(() => {}));
    const [first, second] = [new Upload(form({})), new Upload(form({}))];
    expect(first.cancelLoad()).toBe(false);
    first.execute();
    second.execute();
    expect([first.executing, second.executing, first.cancelLoad()]).toEqual([false, true, false]);
    expect([second.cancelLoad(), second.executing]).toEqual([true, false]);
    const broken = new Upload({ ...form({}), request: undefined! });
    broken.execute();
    expect([broken.executing, broken.errorCount, alerts.at(-1)!.title]).toEqual([false, 1, '001：']);
  });
});

describe('addresses', () => {
  test.each([
    ['HTTP://WWW.SHOP.COM:8080/List', 'shop.com'],
    ['http:\\\\www.shop.com\\list', 'shop.com'],
    ['www.shop.com.cn', 'shop.com.cn'],
    ['com.cn', 'com.cn'],
    ['http://192.168.1.20/a.b', '192.168.1.20'],
    ['https://shop.com/?from=http://other.org', 'shop.com'],
    ['localhost', 'localhost'],
    ['', ''],
  ])('the domain of "%s" is "%s"', (url, domain) => {
    expect(HTTPUtil.getDomainName(url)).toBe(domain);
  });

  test.each([
    ['a.com/b', 'http://a.com/b/', true],
    ['a.com\\b', 'a.com/b#', true],
    ['a.com/b', 'a.com/bx', false],
    ['a.com', 'a.com/b/', false],
    ['', 'a.com', false],
  ])('"%s" and "%s" are the same: %s', (a, b, same) => {
    expect([HTTPUtil.validateIdentical(a, b), HTTPUtil.validateIdentical(b, a)]).toEqual([same, same]);
  });
});
