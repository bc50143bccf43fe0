import type { ColorData } from '@edit/catalog/materials/ColorData';
import type { BomData } from '@edit/catalog/products/BomData';
import { isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartData } from '@edit/document/parts/PartData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { NoInstance } from '@edit/framework/core/NoInstance';

/** A frame or corner post with its order options. */
export interface OptionHolder {
  readonly type: string;
  readonly bale: string;
  readonly code: 'option';
  readonly label: string;
  readonly data: Module;
}

/** A side of a frame or corner post that has a colour of its own. */
export interface ColourEntry {
  readonly id: string;
  readonly part: Module;
  readonly type: string;
  readonly bale: string;
  readonly code: 'color';
  readonly side: 'a' | 'b' | 'z';
  readonly bom: BomData | null;
  readonly color: ColorData | null;
  readonly multiColor: boolean;
  readonly label: string;
}

type Numbered = Pick<PartData, 'bale'>;

const compare = (a: string, b: string): number => (a < b ? -1 : Number(a > b));
const letterOf = ({ bale }: Numbered): string => bale.charAt(0);
const restOf = ({ bale }: Numbered): string => bale.slice(1);
const numberOf = (part: Numbered): number => Number.parseInt(restOf(part)) || 0;

const byNumber = (a: Numbered, b: Numbered): number => compare(letterOf(a), letterOf(b)) || numberOf(a) - numberOf(b);
/** K10 comes before K2. */
const byText = (a: Numbered, b: Numbered): number => compare(letterOf(a), letterOf(b)) || compare(restOf(a), restOf(b));

/** What the property panel lists, ordered by module numbers. */
export class PartList extends NoInstance {
  static parts(plan: ProjectData, code: string): PartData[] {
    return plan.parts
      .toArray()
      .filter((part) => part.code === code)
      .sort(byNumber);
  }

  /** One glass or screen for each part that holds some. */
  static fills(plan: ProjectData): PartData[] {
    return firstOfEach(plan.parts.toArray().filter((part) => isPart(part, PartCode.GLASS, PartCode.YARN))).sort(
      byNumber,
    );
  }

  /** One piece of hardware for each part that holds some; it has the number of that part. */
  static metals(plan: ProjectData): PartData[] {
    const metals = plan.parts.toArray().filter((part) => isPart(part, PartCode.METAL_FAN, PartCode.METAL_FRAME));
    return firstOfEach(metals).sort(byNumber);
  }

  static options(plan: ProjectData): OptionHolder[] {
    const holders = plan.ownModules.map((data): OptionHolder => {
      const { bale, code: type } = data;
      return { type, bale, code: 'option', label: bale, data };
    });
    return holders.sort(byText);
  }

  static colours(plan: ProjectData): ColourEntry[] {
    return plan.modules.flatMap(coloursOf).sort((a, b) => byText(a, b) || compare(a.side, b.side));
  }
}

function firstOfEach<T extends PartData>(parts: readonly T[]): T[] {
  const seen = new Set<unknown>();
  return parts.filter((part) => {
    const { parentID } = part as unknown as { parentID?: string };
    return !seen.has(parentID) && seen.add(parentID);
  });
}

function coloursOf(part: Module): ColourEntry[] {
  const { bale, bom, code: type, colors: color, id } = part;
  const isPost = isPart(part, PartCode.CORNER);
  const colorType = isPost ? part.colorType : '';
  const multiColor = isPost ? colorType === 'AB' : part.multiColor;
  const entry = (side: ColourEntry['side'], name: string): ColourEntry => {
    return { id, part, type, bale, code: 'color', side, bom, color, multiColor, label: `${bale}${name}` };
  };
  const entries = [entry(colorType === 'B' ? 'b' : 'a', multiColor ? '室内色' : '颜色')];
  if (multiColor) entries.push(entry('b', '室外色'));
  if (bom?.showColorZ) entries.push(entry('z', '撞色'));
  return entries;
}
