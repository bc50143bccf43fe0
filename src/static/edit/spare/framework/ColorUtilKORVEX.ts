/*
 * Unpacks and packs colours by shifting and masking their four bytes. The text functions translate
 * to and from hex, while inverse and depth build on split, so they see channels as numbers from 0
 * to 255.
 */
import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathConsts } from '@edit/geometry/MathConsts';

/** Colours as 32-bit numbers 0xAARRGGBB. */
export class ColorUtilKORVEX extends NoInstance {
  static cuint(text: string): number {
    // Both "#ff0000" and "ff0000" become "0xff0000" and give 16711680; text that isn't hex gives
    // NaN.
    const hex = text.replace(/^#/, '0x');
    return Number(hex.startsWith('0x') ? hex : `0x${hex}`);
  }

  static getAlpha(color: number): number {
    return (color >>> 24) & 0xff;
  }

  static string(color: number, prefix = '0x'): string {
    // The unsigned shift undoes the sign that join leaves: -1 prints as ffffffff, not as -1.
    return (prefix === '#' ? '#' : '0x') + (color >>> 0).toString(16);
  }

  /** Alpha, red, green, blue. */
  static split(color: number): [number, number, number, number] {
    return [(color >>> 24) & 0xff, (color >> 16) & 0xff, (color >> 8) & 0xff, color & 0xff];
  }

  /** Signed: an opaque colour is negative. */
  static join(red: number, green: number, blue: number, alpha = 255): number {
    // Channels aren't masked, so each must already lie within 0 to 255 or it spills into its
    // neighbours.
    return (alpha << 24) | (red << 16) | (green << 8) | blue;
  }

  static inverse(color: number): number {
    const [alpha, red, green, blue] = ColorUtilKORVEX.split(color);
    return ColorUtilKORVEX.join(255 - red, 255 - green, 255 - blue, alpha);
  }

  /** Brightness as the eye sees it, from 0 to just below 1. */
  static depth(color: number): number {
    const [, red, green, blue] = ColorUtilKORVEX.split(color);
    return (0.299 * red + 0.587 * green + 0.114 * blue) * MathConsts.COLOR_MOD;
  }

  static changeColorTransform(_display: unknown): void {}
  static resetColorTransform(_display: unknown): void {}
}
