import { beforeEach, expect, test, vi } from 'vitest';
import { compressImage } from '@phone/comm/files/compressImage';
import * as fileOperations from '@phone/comm/files/fileOperations';
import type { TestPhone } from '@phone/platform/TestPhone';
import { startPhone } from '../startPhone';

let phone: TestPhone;
beforeEach(() => {
  phone = startPhone({ 'a.png': 'png' });
  vi.spyOn(console, 'log').mockImplementation(() => {});
});

const LIMIT = 524_288;

test.each([
  ['_doc/a.jpg/b.PNG', LIMIT, '_doc/a.jpg/b.PNG', undefined],
  ['_doc/a.jpg/b.PNG', LIMIT + 1, '_doc/a.jpg/b_compress.jpg', '99%'],
  ['_doc/photo', 2 * LIMIT, '_doc/photo_compress.jpg', '50%'],
  ['_doc/b.jpeg', 8 * LIMIT, '_doc/b_compress.jpg', '35%'],
])('%s of %i bytes goes out as %s', async (path, size, msg, scale) => {
  await phone.files.write(path, new Blob([new Uint8Array(size)]));
  expect(await compressImage(path)).toEqual({ suc: true, msg });
  if (scale) expect(await (await phone.files.read(msg)).text()).toContain(` ${scale} 0.8`);
});

test('the same photo can be sent twice, and a missing one fails', async () => {
  await phone.files.write('_doc/b.jpg', new Blob([new Uint8Array(2 * LIMIT)]));
  await compressImage('_doc/b.jpg');
  expect(await compressImage('_doc/b.jpg')).toEqual({ suc: true, msg: '_doc/b_compress2.jpg' });
  expect(await compressImage('_doc/none.jpg')).toEqual({ suc: false, msg: '文件不存在' });
});

test('the logo is copied, read, listed and removed', async () => {
  const { copyFile, deletePrivateDocFile, getDirFiles, readFileContent } = fileOperations;
  expect(await copyFile()).toEqual({ suc: false, msg: 'logo不存在' });
  phone.resources['static/logo.png'] = new Blob(['logo'], { type: 'image/png' });
  expect(await copyFile()).toEqual({ suc: true, msg: '/_doc/img/new.png' });
  expect(await readFileContent('_doc/img/new.png')).toEqual({
    suc: true,
    msg: `data:image/png;base64,${btoa('logo')}`,
  });
  expect(await getDirFiles('_doc', 'img')).toEqual({ suc: true, msg: ['/_doc/img/new.png'] });
  expect(await deletePrivateDocFile('img/new.png')).toMatchObject({ suc: true });
  expect(await deletePrivateDocFile('img/new.png')).toEqual({ suc: false, msg: '文件不存在' });
  expect(await getDirFiles('_doc', 'img')).toEqual({ suc: false, msg: '目录不存在' });
});

test('a saved text takes the place of a longer one', async () => {
  const { getBase64FromUrl, readFileContent, savePrivateDocFile } = fileOperations;
  await savePrivateDocFile('a.txt', 'a longer text');
  await savePrivateDocFile('a.txt', '短');
  expect(await readFileContent('_doc/a.txt', false)).toEqual({ suc: true, msg: '短' });
  expect(await getBase64FromUrl('https://shop.example/a.png')).toMatchObject({
    suc: true,
    msg: expect.stringContaining(btoa('png')),
  });
  expect((await getBase64FromUrl('https://shop.example/none')).suc).toBe(false);
  expect(phone.fileStore.files.size).toBe(1);
});
