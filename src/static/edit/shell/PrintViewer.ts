import { NoInstance } from '@edit/framework/core/NoInstance';

/** Shows a report over the page. It is laid out for the window as it is, so that it can be read on small ones, too. */
export class PrintViewer extends NoInstance {
  private static view: HTMLElement | null = null;

  /** Only pages of the web: any other address could run as a script of this page. */
  static pop(url: string): void {
    PrintViewer.hide();
    if (!/^https?:\/\//i.test(url)) return;
    const view = document.createElement('div');
    view.className = 'print-viewer';
    const back = document.createElement('button');
    back.type = 'button';
    back.textContent = '← 返回';
    back.addEventListener('click', () => PrintViewer.hide());

    const frame = document.createElement('iframe');
    frame.src = url;
    view.append(back, frame);
    document.body.append(view);
    PrintViewer.view = view;
  }

  static hide(): void {
    PrintViewer.view?.remove();
    PrintViewer.view = null;
  }
}
