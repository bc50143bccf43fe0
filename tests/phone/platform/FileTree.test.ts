import { beforeEach, expect, test } from 'vitest';
import { TestPhone } from '@phone/platform/TestPhone';

let files: TestPhone['files'];
const read = async (path: string): Promise<string> => (await files.read(path)).text();

beforeEach(() => {
  const phone = new TestPhone();
  phone.resources['static/logo.png'] = new Blob(['logo']);
  ({ files } = phone);
});

test('a folder takes the place of another as a whole', async () => {
  await files.write('_doc/html/old.js', 'old');
  await files.write('_doc/new/index.html', 'new');
  await files.write('_doc/new/js/a.js', 'a');
  await files.move('_doc/new', '_doc/html');
  expect(await files.list('_doc/html')).toEqual(['_doc/html/index.html', '_doc/html/js']);
  expect(await read('_doc/html/js/a.js')).toBe('a');
  expect(await files.exists('_doc/new')).toBe(false);
  await files.remove('_doc/html/js');
  expect(await files.list('_doc/html')).toEqual(['_doc/html/index.html']);
});

test.each(['_doc/../_www/a', '/etc/passwd', 'a.txt', '_doc/a\\..\\b'])('%s is no file of the app', async (path) => {
  await expect(files.write(path, 'x')).rejects.toThrow('不是本应用的文件');
});

test("the app's own files can be read only", async () => {
  expect(await read('_www/static/logo.png')).toBe('logo');
  expect(files.fullPath('_www/static/logo.png')).toBe('/static/logo.png');
  await expect(files.write('_www/static/logo.png', 'x')).rejects.toThrow('只读');
  await expect(files.move('_www/static/logo.png', '_doc/logo.png')).rejects.toThrow('只读');
  await expect(files.remove('_doc/none')).rejects.toThrow('文件不存在');
});
