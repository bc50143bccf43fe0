/** Functions of a report page, with the hidden frame that shows the result of each. */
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

/** Lets a report page share what it exports or prints, after its own work. */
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
