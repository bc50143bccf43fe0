import { PartCode } from '@edit/document/codes/PartCode';
import type { PartCornerData } from '@edit/document/parts/PartCornerData';
import type { PartData } from '@edit/document/parts/PartData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '@edit/geometry/MathUtil';
import { VariableUtil } from './VariableUtil';

const { float } = MathUtil;
const { wrap } = VariableUtil;

/** Variables of corner posts. Each operation is named like its variable; a missing colour has no price and no type. */
export class VariableCornerUtil extends NoInstance {
  /** 2 for the part itself, 1 for what belongs to it. */
  static readonly VAILDATE_PARTS: Readonly<Record<string, 1 | 2>> = {
    [PartCode.CORNER]: 2,
    [PartCode.SECTION_CORNER]: 1,
    [PartCode.SECTION_CORNER_ACCESS]: 1,
  };

  /** Whether formulas about the part may ask for a corner post's values: 2 its own, 1 that of the part it belongs to. */
  static validate(part: PartData): 1 | 2 | undefined {
    return VariableCornerUtil.VAILDATE_PARTS[part.code];
  }

  static zisab({ multiColor, colors }: PartCornerData): boolean {
    return multiColor && colors.a !== colors.b;
  }

  static zpmz(corner: PartCornerData): number {
    return float(corner.gpm, 2);
  }

  static zprc(corner: PartCornerData): number {
    return float(corner.price, 2);
  }

  static zawth(corner: PartCornerData): number {
    return float(corner.width, 2);
  }

  static zbwth(corner: PartCornerData): number {
    return float(corner.length, 2);
  }

  static zzjjd(corner: PartCornerData): number {
    return float(corner.angle, 2);
  }

  static zaprc({ colors }: PartCornerData): number {
    return float(colors.a!.price, 2);
  }

  static zbprc({ colors }: PartCornerData): number {
    return float(colors.b!.price, 2);
  }

  static zacid({ colors }: PartCornerData): string {
    return wrap(colors.a?.id);
  }

  /** A post of one colour has that of its first face all round. */
  static zbcid({ multiColor, colors }: PartCornerData): string {
    return wrap(((multiColor && colors.b) || colors.a)!.id);
  }

  static zaclu({ colors }: PartCornerData): string {
    return wrap(colors.a?.label);
  }

  static zbclu({ colors }: PartCornerData): string {
    return wrap(colors.b?.label);
  }

  static zatp({ colors }: PartCornerData): string {
    return wrap(colors.a!.colorType);
  }

  static zbtp({ colors }: PartCornerData): string {
    return wrap(colors.b!.colorType);
  }

  static zxlid(corner: PartCornerData): string {
    return wrap(corner.bom?.id);
  }

  static zcpid(corner: PartCornerData): string {
    return wrap(corner.product?.id);
  }

  static zmkbh(corner: PartCornerData): string {
    return wrap(corner.bale);
  }
}
