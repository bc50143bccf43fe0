import { readReason } from '@edit/shell/panels/readReason';
import { expect, test } from 'vitest';

const URL = 'http://127.0.0.1/mapi/index.php';

test.each([
  ['a refusal', `400：没有权限\n${URL}`, ['400', '没有权限', URL]],
  ['a refusal without a word', `500：\n${URL}`, ['500', '服务器返回异常，请稍后重试！', URL]],
  ['no connection', `网络不通！\nurl:${URL}--{"app":"a"}`, ['', '网络不通！', `${URL}--{"app":"a"}`]],
  ['an empty reply', `返回数据为空，请检查url：\n${URL}`, ['', '返回数据为空', URL]],
  ['a damaged reply', `解析数据出错！\nurl:${URL}\ndata:<b>`, ['', '解析数据出错！', `${URL}\ndata:<b>`]],
  ['several lines', 'K1-验算通过！\nK2-限制警告！', ['', 'K1-验算通过！\nK2-限制警告！', '']],
  ['a number of its own', '五金ID：716，模型文件加载失败！', ['', '五金ID：716，模型文件加载失败！', '']],
  ['an address to go to', `请打开 ${URL}`, ['', `请打开 ${URL}`, '']],
])('%s', (_what, text, [code, reason, address]) => {
  expect(readReason(text)).toEqual({ code, reason, address });
});
