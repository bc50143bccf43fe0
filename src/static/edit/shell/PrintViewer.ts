import { NoInstance } from '@edit/framework/core/NoInstance';

/** Reports are laid out for this width, in px. */
const WIDTH = 1420;

/** Shows a report over the page. */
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
    const scale = window.innerWidth / WIDTH;
    frame.style.width = `${WIDTH}px`;
    frame.style.height = `${window.innerHeight / scale - 1}px`;
    frame.style.transform = `scale(${scale})`;
    frame.src = url;
    view.append(frame, back);
    document.body.append(view);
    PrintViewer.view = view;
  }

  static hide(): void {
    PrintViewer.view?.remove();
    PrintViewer.view = null;
  }
}
