import type { MaterialData } from '@edit/catalog/materials/MaterialData';
import { isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { hasOption } from '@edit/edits/parts/OfferedChangeCommand';
import { OutdatedDatasCommand } from './OutdatedDatasCommand';

/** Finds colours that a series no longer offers. */
export class CheckingOutdatedMaterialsCommand extends OutdatedDatasCommand {
  override processExecute(): void {
    this.outdated = false;
    for (const part of this.plan!.modules) {
      const { bom, colors, multiColor } = part;
      if (!bom) continue;
      const label = multiColor ? '室内色' : '颜色';
      const sides = multiColor ? shownSides(part) : 'A';
      colors.colorInvalidA = sides.includes('A') && this.checkSide(part, bom.materialsA, colors.a, colors.aID, label);
      colors.colorInvalidB =
        sides.includes('B') && this.checkSide(part, bom.materialsB, colors.b, colors.bID, '室外色');
    }
  }

  /** @returns whether the user has to choose again */
  private checkSide(
    part: Module,
    offered: readonly MaterialData[] | null,
    colour: MaterialData | null,
    id: string,
    label: string,
  ): boolean {
    const reject = (message: string): true => {
      this.fail(part, message, '颜色');
      return true;
    };
    if (!offered?.length) return reject(`请为编号：${part.bom!.number}的系列添加备选${label}！`);
    if (!colour) return reject(id ? `ID：${id}的${label}已被删除，请重新选择！` : `请选择${label}！`);
    return !hasOption(offered, colour) && reject(`编号：${colour.number}的${label}已被移除，请重新选择！`);
  }
}

/** The bars of a post may show one of its colours only; a stored plan then has it on both faces. */
const shownSides = (part: Module): string => (isPart(part, PartCode.CORNER) ? part.colorType : 'AB');
