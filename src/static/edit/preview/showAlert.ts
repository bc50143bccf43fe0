import './alert.css';

export const LOADING_FAILED = '加载失败，请刷新页面重新尝试';

/** Says what went wrong, over everything else, with the one thing that helps. */
export function showAlert(text: string): void {
  document.querySelector('.preview-alert')?.remove();
  const alert = document.createElement('div');
  alert.className = 'preview-alert';
  alert.setAttribute('role', 'alert');
  const words = document.createElement('p');
  words.textContent = text;
  const again = document.createElement('button');
  again.type = 'button';
  again.textContent = '刷新';
  again.onclick = () => window.location.reload();
  alert.append(words, again);
  document.body.append(alert);
}
