import { type FunctionalComponent, h } from 'vue';

/** The outline of a frame. */
const FRAME = 'M4.75 3.75h14.5a1 1 0 0 1 1 1v14.5a1 1 0 0 1-1 1H4.75a1 1 0 0 1-1-1V4.75a1 1 0 0 1 1-1z';

/** Icons for what only windows have, drawn like the others. */
const icon =
  (...paths: string[]): FunctionalComponent<{ size?: number; strokeWidth?: number }> =>
  ({ size = 24, strokeWidth = 1.5 }) =>
    h(
      'svg',
      {
        width: size,
        height: size,
        viewBox: '0 0 24 24',
        fill: 'none',
        stroke: 'currentColor',
        'stroke-width': strokeWidth,
        'stroke-linecap': 'round',
        'stroke-linejoin': 'round',
        'aria-hidden': true,
      },
      paths.map((d) => h('path', { d })),
    );

export const MullionIcon = icon(FRAME, 'M10.5 3.75v16.5M13.5 3.75v16.5');
/** The point of an opening lies on the hinge side. */
export const SashIcon = icon(FRAME, 'M3.75 4.5 20.25 12 3.75 19.5');
export const CasingIcon = icon('M3.75 20.25V3.75h16.5v16.5M7.5 20.25V7.5h9v12.75M2.5 20.25h19');
/** Two frames that meet at an angle, and the post between them. */
export const CornerIcon = icon('M3.75 6.5 9.5 8v8l-5.75 1.5zM20.25 6.5 14.5 8v8l5.75 1.5zM9.5 8h5M9.5 16h5');
/** A window as it is seen from above. */
export const PlanIcon = icon('M3 8.5h18v7H3zM6.5 8.5v7M17.5 8.5v7M6.5 12h11');

const UPRIGHT = 'M9.5 14V3M14.5 14V3';
const [LEFT, RIGHT] = ['M3 14h6.5M3 20h6.5', 'M14.5 14H21M14.5 20H21'];
/** How a mullion ends on the bar below it, by the pictures that its menu names. */
export const LAP_ICONS: Readonly<Record<string, ReturnType<typeof icon>>> = {
  './assets/images/lap/1.png': icon(UPRIGHT, 'M3 14h18M3 20h18'),
  './assets/images/lap/2.png': icon('M9.5 3v17h5V3', LEFT, RIGHT),
  './assets/images/lap/3.png': icon('M3 14h6.5V3M3 20h11.5V3M9.5 14l5 6', RIGHT),
  './assets/images/lap/4.png': icon('M21 14h-6.5V3M21 20H9.5V3M14.5 14l-5 6', LEFT),
  './assets/images/lap/5.png': icon(UPRIGHT, 'M3 14h11.5v6H3', RIGHT),
  './assets/images/lap/6.png': icon(UPRIGHT, 'M21 14H9.5v6H21', LEFT),
};
