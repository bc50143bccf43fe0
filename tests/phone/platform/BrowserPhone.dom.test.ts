import { expect, test, vi } from 'vitest';
import { BrowserPhone } from '@phone/platform/BrowserPhone';

test('a browser that keeps no files says so when some are picked', async () => {
  const phone = new BrowserPhone({ id: 'a', name: 'a', version: '1', bundleVersion: '1' }, 'pages/a');
  const toast = vi.spyOn(phone, 'toast').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
  vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
    Object.defineProperty(this, 'files', { value: [new File(['x'], 'a.jpg')] });
    this.dispatchEvent(new Event('change'));
  });
  expect([await phone.chooseImages(1), toast.mock.calls]).toEqual([[], [['无法保存所选文件，请检查存储空间']]]);
  vi.restoreAllMocks();
});
