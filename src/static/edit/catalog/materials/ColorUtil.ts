import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { ColorData } from './ColorData';
import type { MaterialData } from './MaterialData';
import { MaterialUtil } from './MaterialUtil';

/** Makes the colour sets of parts and tells which colours show. */
export class ColorUtil extends NoInstance {
  /** The stored colours, else those that the current series starts with. */
  static createData(raw?: object | null): ColorData {
    if (raw) return new ColorData(raw);
    const preset = DWConfig.instance.bom.data?.defaultColor;
    if (preset) return preset.clone();
    return new ColorData({
      aID: MaterialUtil.retrieveDefaultA()?.id ?? null,
      bID: MaterialUtil.retrieveDefaultB()?.id ?? null,
      zID: MaterialUtil.retrieveDefaultZ()?.id ?? null,
    });
  }

  /** Frames leave out a colour that isn't chosen, corner posts keep its place. */
  static getColorArr(color: ColorData): (MaterialData | null)[] {
    const { host, a, b } = color;
    if (!host) return [];
    if (isPart(host, PartCode.FRAME)) return [a, host.multiColor ? b : null].filter((each) => each !== null);
    const { colorType } = host;
    return colorType === 'A' ? [a] : colorType === 'B' ? [b] : colorType === 'AB' ? [a, b] : [];
  }
}
