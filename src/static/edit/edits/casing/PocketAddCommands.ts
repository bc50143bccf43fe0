import { CasingUtil } from '@edit/calculation/follow/CasingUtil';
import { PocketRulerData } from '@edit/document/casing/PocketRulerData';
import { OrderOptionUtil } from '@edit/document/parts/OrderOptionUtil';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { assign } from '@edit/framework/records/assign';

/** What is chosen for a casing. Lengths in mm. */
export interface CasingChoice {
  /** A `PocketType`. */
  readonly type: string;
  readonly material: string;
  readonly plate: string;
  readonly holeThickness: number;
  /** 1 around a window, 2 around a door. */
  readonly useType: number;
  readonly borderNum: number;
  readonly wrappingPosition: string;
}

/** Gives the opening in the wall a casing, or another one. The wall then has the thickness that was given for it. */
export class PocketAddCommands extends DWCommand {
  constructor(private readonly choice: CasingChoice & { readonly frameOccupy: number }) {
    super();
  }

  override processExecute(): void {
    const { material, plate, type, ...values } = this.choice;
    const plan = this.plan!;
    const { mainFrame } = plan;
    if (!mainFrame) return;
    const casing = (mainFrame.bordure ??= OrderOptionUtil.createBordure(mainFrame));
    if (!casing) return;
    const { bordureProfileOption: boards, bordureTypeOption, gussetProfileOption: plates } = casing;
    if (bordureTypeOption) bordureTypeOption.value = type;
    if (boards) boards.value = material;
    if (plates) plates.value = plate;
    const { height: holeHeight, width: holeWidth } = ProjectUtil.openingOf(plan);
    assign(casing, { ...values, holeHeight, holeWidth, gussetOccupyTop: 0, gussetOccupyBottom: 0 });
    CasingUtil.takeMaterials(casing);
    CasingUtil.setDepth(casing, PocketRulerData.TYPE_WALL, values.holeThickness);
    CasingUtil.countPlates(casing);
    plan.holeThickness = values.holeThickness;
  }
}
