import { drawQR } from '@phone/comm/drawQR';
import { isHosted, listen, postMessage } from '@phone/platform/hostedPage';
import '@shared/page/tokens.css';
import './page.css';

/** The text of the page's own address, whole: it may be an address with fields of its own. */
function readText(): string {
  const text = /[?&]url=([^&#]*)/.exec(window.location.search)?.[1] ?? '';
  try {
    return decodeURIComponent(text);
  } catch {
    return text; // a "%" that stands for itself
  }
}

function createButton(label: string, press: () => void): HTMLButtonElement {
  const button = Object.assign(document.createElement('button'), { type: 'button', textContent: label });
  button.addEventListener('click', press);
  return button;
}

/** Shows an address as a QR code over the page of the app that has opened it. */
export function showCode(...others: HTMLButtonElement[]): void {
  const text = readText();
  const line = Object.assign(document.createElement('p'), { textContent: window.location.href });
  line.addEventListener('click', () => line.classList.toggle('is-bright'));
  const canvas = document.createElement('canvas');
  const buttons = document.createElement('footer');
  buttons.append(
    createButton('关 闭', () => postMessage({ action: 'close' })),
    createButton('打 开', () => postMessage({ action: 'open', param: text })),
    ...others,
  );
  document.querySelector('#app')!.append(line, canvas, buttons);
  window.handleMessage = ({ action, param }) => console.log(action, param);
  listen();
  try {
    if (text) drawQR(canvas, text, 0.4 * Math.min(window.innerWidth, window.innerHeight));
  } catch {
    canvas.remove(); // no code holds as much
    line.classList.add('is-bright');
  }
}

/** Tries the bridge by hand. */
export function createCheckButton(): HTMLButtonElement {
  return createButton('检 测', () => {
    window.alert(isHosted() ? 'has' : 'no');
    const href = `${window.location.origin}/`;
    const param = {
      type: 'web',
      title: '分享标题',
      content: '自定义的内容',
      thumbs: [`${href}static/img/bg2.jpg`],
      href,
    };
    postMessage({ action: 'share', param });
  });
}
