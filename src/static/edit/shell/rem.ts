/** Panels are sized in shares of the window: 1 rem is a ninth of its width. */
function setRem(): void {
  document.documentElement.style.fontSize = `${(window.innerWidth / 900) * 100}px`;
}

export function followWindow(): void {
  setRem();
  window.addEventListener('onorientationchange' in window ? 'orientationchange' : 'resize', setRem);
}
