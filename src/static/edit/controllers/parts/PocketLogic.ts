import { CasingUtil } from '@edit/calculation/follow/CasingUtil';
import { PocketType } from '@edit/codes/PocketType';
import type { BordureData } from '@edit/document/casing/BordureData';
import { PocketRulerData } from '@edit/document/casing/PocketRulerData';
import { FrameUtil } from '@edit/document/frames/FrameUtil';
import { PocketAddCommands, type CasingChoice } from '@edit/edits/casing/PocketAddCommands';
import { PocketSaveCommands } from '@edit/edits/casing/PocketSaveCommands';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { MathUtil } from '@edit/geometry/MathUtil';
import { CasingSheet } from '@edit/planview/CasingSheet';
import { SectionBomListLoadDataCommand } from '@edit/server/materials/SectionBomListLoadDataCommand';
import { runLoads } from '@edit/server/runLoads';

const { TYPE_FRAME, TYPE_PLATE, TYPE_WALL } = PocketRulerData;
const { POCKET_DOUBLE_CENTER, POCKET_INSIDE, POCKET_NONE, POCKET_OUTSIDE } = PocketType;
/** These may be thicker than the wall. */
const BESIDE: readonly string[] = [POCKET_INSIDE, POCKET_OUTSIDE];

/** Few walls are thicker, in mm: more may be a zero too many, and boards are paid by it. */
const USUAL = 1000;

/** The casing around the opening in the wall. */
export class PocketLogic extends DWLogic {
  /** That of the main frame, unless the plan is a partial one without it. */
  get bordure(): BordureData | null {
    return CasingUtil.retrieve(this.plan);
  }

  set bordure(value: BordureData | null) {
    const frame = this.plan?.mainFrame;
    if (frame) frame.bordure = value;
  }

  /** How much of the wall the frame takes, in mm. */
  get frameWeight(): number {
    const frame = this.plan?.mainFrame;
    return frame ? frame.Custom_frame_thickness || FrameUtil.frameWeight(frame) : 0;
  }

  /** Takes over the size of the hole in the wall. */
  init(): void {
    const { plan } = this;
    if (plan) CasingUtil.fit(plan);
  }

  /** Brings the casing in line with the main frame and its order options. */
  update(): void {
    const { plan } = this;
    if (plan) CasingUtil.update(plan);
  }

  /** Opens the panel after the depth of the frame is known: an opened plan may still lack its profiles. */
  displayView(visible: boolean): void {
    const series = this.plan?.mainFrame?.bom;
    const show = (): void => this.logics.design.displayView(this.views.pocketPanel, visible);
    if (!visible || !series || this.frameWeight) return show();
    void runLoads([new SectionBomListLoadDataCommand(series)]).then(this.forPlan(show));
  }

  /** Takes over what the panel asks for, in one step; false when the frame doesn't fit into the wall. */
  choose(choice: CasingChoice): boolean {
    const { frameWeight: frameOccupy } = this;
    const { holeThickness, type } = choice;
    const isInside = type !== POCKET_NONE && !BESIDE.includes(type);
    const fits = !isInside || holeThickness >= frameOccupy;
    if (fits) this.execute(new PocketAddCommands({ ...choice, frameOccupy }));
    else CVPrompt.show('墙厚必须大于框厚');
    if (holeThickness > USUAL) CVPrompt.show(`墙厚为 ${holeThickness} mm，请核对！`);
    return fits;
  }

  // --- the drawing ---

  /** The drawing of the casing as a picture; none without a casing. */
  screenshot(): string | null {
    const { bordure } = this;
    return bordure && CasingUtil.isWrapped(bordure) ? new CasingSheet(this.measure(bordure)).sheet.toPNG() : null;
  }

  /** A copy with its plates counted, for a drawing. */
  private measure(bordure: BordureData): BordureData {
    const copy = this.clone(bordure);
    this.calculateGusset(copy);
    return copy;
  }

  /** @param bordure by default that of the main frame */
  drawPocket(bordure = this.bordure, lettering = 1): CasingSheet | null {
    return bordure && CasingUtil.isWrapped(bordure) ? new CasingSheet(this.measure(bordure), lettering) : null;
  }

  /** A copy with the same options. */
  clone(bordure: BordureData): BordureData {
    return CasingUtil.copy(bordure);
  }

  /** Works out how many boards the casing takes. */
  calculateGusset(bordure: BordureData): void {
    if (bordure.bordureTypeOption) CasingUtil.countPlates(bordure);
  }

  // --- depths ---

  /** Sets one depth, in mm, and works out the others with the plates that they take; none when the value can't be. */
  changeRuler(bordure: BordureData | null, value: number, type = TYPE_WALL, check = true): BordureData | null {
    if (!bordure || (check && !this.checkChangeable(bordure, value, type))) return null;
    if (CasingUtil.setDepth(bordure, type, MathUtil.float(value, 2))) this.calculateGusset(bordure);
    return bordure;
  }

  /** Whether the wall has room for a depth; if not, the user learns why. The plan's own casing gives the limits. */
  checkChangeable(bordure: BordureData, value: number, type = TYPE_WALL): boolean {
    const stored = this.bordure ?? bordure;
    const isBeside = BESIDE.includes(String(bordure.bordureTypeOption?.value));
    const plates = stored.bordureTypeOption?.value === POCKET_DOUBLE_CENTER ? 2 : 1;
    let refusal = '';
    if (type === TYPE_FRAME && value > stored.holeThickness && !isBeside) refusal = '框厚不能超过墙厚';
    if (type === TYPE_PLATE && plates * value > stored.holeThickness) refusal = '扣板占墙厚不能超过墙厚';
    if (type === TYPE_WALL && value < stored.frameOccupy && !isBeside) refusal = '墙厚不能小于框厚';
    if (refusal) CVPrompt.show(refusal);
    return !refusal;
  }

  /** Writes the depths of a drawing that the user has changed into the plan. */
  saveDepths(drawn: BordureData): void {
    this.execute(new PocketSaveCommands(drawn));
  }

  /** Takes over the depth of the frame once the plan has passed its validation. */
  resetFrame(): void {
    const { bordure } = this;
    if (!CasingUtil.isWrapped(bordure)) return;
    this.update(); // the wall as it is now decides whether the frame fits
    bordure!.frameOccupy ||= this.frameWeight;
    this.changeRuler(bordure, bordure!.frameOccupy, TYPE_FRAME);
  }
}
