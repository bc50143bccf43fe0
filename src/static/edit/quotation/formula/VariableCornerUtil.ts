import type { ColorData } from '@edit/catalog/materials/ColorData';
import { PartCode } from '@edit/codes/PartCode';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import type { PartData } from '@edit/document/parts/PartData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '@edit/geometry/MathUtil';
import { VariableUtil } from './VariableUtil';

const { float } = MathUtil;
const { markUp, wrap } = VariableUtil;

/** A post whose bars show one colour has it on both faces, whatever the other one was. */
function coloursOf({ colors: { a, b }, colorType }: PartCornerData): Pick<ColorData, 'a' | 'b'> {
  return { a: colorType === 'B' ? b : a, b: colorType === 'A' ? a : b };
}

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

  static zisab(corner: PartCornerData): boolean {
    const { a, b } = coloursOf(corner);
    return corner.multiColor && a !== b;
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

  static zaprc(corner: PartCornerData): number {
    return markUp(corner.bom, coloursOf(corner).a!);
  }

  static zbprc(corner: PartCornerData): number {
    return markUp(corner.bom, coloursOf(corner).b!);
  }

  static zacid(corner: PartCornerData): string {
    return wrap(coloursOf(corner).a?.id);
  }

  /** A post of one colour has that of its first face all round. */
  static zbcid(corner: PartCornerData): string {
    const { a, b } = coloursOf(corner);
    return wrap(((corner.multiColor && b) || a)!.id);
  }

  static zaclu(corner: PartCornerData): string {
    return wrap(coloursOf(corner).a?.label);
  }

  static zbclu(corner: PartCornerData): string {
    return wrap(coloursOf(corner).b?.label);
  }

  static zatp(corner: PartCornerData): string {
    return wrap(coloursOf(corner).a!.colorType);
  }

  static zbtp(corner: PartCornerData): string {
    return wrap(coloursOf(corner).b!.colorType);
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
