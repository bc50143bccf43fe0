/** What a report page offers, and the hidden frame that it points at the result. */
const EXPORTS: Readonly<Record<string, string>> = {
  report1_saveAsExcel2: 'report1_saveAs_frame',
  report1_saveAsWord: 'report1_saveAs_frame',
  report1_saveAsMht: 'report1_saveAs_frame',
  report1_save2server: 'report1_saveAs_frame',
  report1_saveAsText: 'report1_saveAs_frame',
  report1_print: 'report1_printIFrame',
  report1_directFlashPrint: 'report1_printIFrame',
  report1_directPdfPrint: 'report1_printIFrame',
  report1_directPrint: 'report1_printIFrame',
};

type ReportPage = Pick<Window, 'document'> & Record<string, unknown>;

/** From now on the page shares what it exports or prints. It does its own work first, whatever becomes of the sharing. */
export function shareReports(page: ReportPage, share: (address: string) => void): void {
  for (const [name, frame] of Object.entries(EXPORTS)) {
    const run = page[name];
    if (typeof run !== 'function') continue;
    page[name] = (value?: unknown) => {
      run.call(page, value);
      const { document } = page;
      const target = document.getElementById(frame) ?? document.getElementsByName(frame)[0];
      const { src } = (target ?? {}) as HTMLIFrameElement;
      if (src) share(src);
    };
  }
}
