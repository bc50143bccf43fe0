import type { SchemeBomCornerData } from '@edit/catalog/schemes/SchemeBomCornerData';
import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { ChoiceLogic } from '@edit/controllers/materials/ChoiceLogic';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import { CornerAcreageTypeChangeCommand } from '@edit/edits/corners/CornerAcreageTypeChangeCommand';
import { CornerAngleChangeCommand } from '@edit/edits/corners/CornerAngleChangeCommand';
import { CornerDelCommand } from '@edit/edits/corners/CornerDelCommand';
import { CornerLengthChangeCommand } from '@edit/edits/corners/CornerLengthChangeCommand';
import { CornerSchemeChangeCommand } from '@edit/edits/corners/CornerSchemeChangeCommand';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';

/** Corner posts. */
export class CornerLogic extends ChoiceLogic {
  /** Asks where the corner post is to be joined. */
  addCorner(scheme: SchemeBomCornerData): void {
    this.logics.addOption.displayView(true, scheme, 'corner');
  }

  /** @param corner by default the selected one */
  delCorner(corner: PartCornerData | null = null): void {
    const chosen = corner ?? this.logics.select.currSelected[0];
    if (!isPart(chosen, PartCode.CORNER)) return;
    if (chosen.rigupLeft && chosen.rigupRight) return void CVPrompt.show('请先删除其中一侧的框或转角料！');
    this.execute(new CornerDelCommand(chosen));
  }

  changeCornerScheme(corner: PartCornerData, scheme: SchemeBomCornerData): void {
    this.choose(new CornerSchemeChangeCommand(corner, scheme));
  }

  /** @param height in mm */
  changeCornerHeight(corner: PartCornerData, height: number): void {
    this.choose(new CornerLengthChangeCommand(corner, height));
  }

  /** @param angle in degrees */
  changeCornerAngle(corner: PartCornerData, angle: number): void {
    this.execute(new CornerAngleChangeCommand(corner, angle));
  }

  /** @param type a `CornerAcreageType`: how the post counts in the area of the design */
  changeCornerAcreageType(corner: PartCornerData, type: number): void {
    this.execute(new CornerAcreageTypeChangeCommand(corner, type));
  }
}
