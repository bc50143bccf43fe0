/*
 * Checks that once shareReports has been given a report page, its export and print functions hand
 * the address of their frame to `share`.
 */
import { shareReports } from '@phone/comm/shareReports';
import { expect, test, vi } from 'vitest';

test('a report shares what it has exported', () => {
  const frame = (name: string) => ({ src: '', name });
  const frames = { report1_saveAs_frame: frame('save'), report1_printIFrame: frame('print') };
  const document = { getElementById: (id: keyof typeof frames) => frames[id] } as unknown as Document;
  const page: Parameters<typeof shareReports>[0] = {
    document,
    report1_saveAsExcel2: (value: string) =>
      (frames.report1_saveAs_frame.src = `https://report.example/excel?${value}`),
    report1_print: () => {}, // prints without a frame
    report1_directPrint: () => (frames.report1_printIFrame.src = 'https://report.example/print'),
  };
  const share = vi.fn();
  shareReports(page, share);
  (page.report1_saveAsExcel2 as (value: string) => void)('pages=1');
  (page.report1_print as () => void)();
  (page.report1_directPrint as () => void)();
  // Three calls give two shares: report1_print sets no address, and the print frame's is still
  // empty then, so there is nothing to pass on.
  expect(share.mock.calls).toEqual([['https://report.example/excel?pages=1'], ['https://report.example/print']]);
});
