/**
 * Converts at a fixed ten real units to the pixel.
 */
export class UnitUtil {
  static pixel2Real(pixels: number): number {
    return pixels * 10;
  }

  static real2Pixel(length: number): number {
    return length / 10;
  }
}
