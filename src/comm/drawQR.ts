import { encode } from 'uqr';

/** Fills a canvas of the given side, in pixels, with a QR code and its quiet edge. */
export function drawQR(canvas: HTMLCanvasElement, text: string, side: number): void {
  const { data, size } = encode(text, { ecc: 'L', border: 2 });
  const scale = Math.max(1, Math.round((side * window.devicePixelRatio) / size));
  canvas.width = canvas.height = size * scale;
  canvas.style.width = canvas.style.height = `${side}px`;
  const context = canvas.getContext('2d')!;
  context.fillStyle = '#ffffff';
  context.fillRect(0, 0, canvas.width, canvas.height);
  context.fillStyle = '#000000';
  for (const [y, row] of data.entries())
    for (const [x, isDark] of row.entries()) if (isDark) context.fillRect(x * scale, y * scale, scale, scale);
}
