import { CasingUtil } from '@edit/calculation/follow/CasingUtil';
import { PocketType } from '@edit/codes/PocketType';
import type { BordureData } from '@edit/document/casing/BordureData';
import { PocketRulerData } from '@edit/document/casing/PocketRulerData';
import { Sheet } from '@edit/planview/Sheet';
import { box, PocketDrawUtil } from './PocketDrawUtil';

const { TYPE_PLATE_ITEM, TYPE_PLATE_REMAINDER, TYPE_WALL } = PocketRulerData;

/** Sizes in px: the drawing shows how a casing is made, its rulers how deep it is. */
const WALL = { y: 80, width: 180, height: 250 };
const FOOT = WALL.y + WALL.height;
const BRICK = { width: 70, height: 30 };
const PLATE = { width: 40, cut: 160, whole: 300 };
const GAP = 100;
/** From what is measured to the end of a ruler's lines. */
const REACH = 60;

/** The casing of an opening as a drawing in lines: a brick wall in section, and its cover plates with their numbers. */
export class PocketDiagram {
  readonly sheet = new Sheet();
  readonly rulers: PocketRulerData[] = [];
  private x = 80;

  constructor(readonly bordure: BordureData) {
    const kind = String(bordure.bordureTypeOption?.value);
    if (!PocketDrawUtil.isDrawn(kind)) return; // the sheet stays empty
    CasingUtil.countPlates(bordure);
    const { gussetNum, gussetRemainder } = bordure;
    this.showPlates(kind === PocketType.POCKET_DOUBLE_CENTER ? 2 : 1);
    if (gussetNum + gussetRemainder > 0) this.x += 30;
    this.showWall(kind);
  }

  /** What the rulers say. */
  getRulerStr(): string {
    return this.rulers.map(({ text }) => text).join();
  }

  /** @param count of the wrapped sides */
  static borderlable(count: number): string {
    return { 2: '两边包', 3: '三边包', 4: '四边包' }[count] ?? '无';
  }

  /** @param faces of the wall that plates cover */
  private showPlates(faces: number): void {
    const { gussetHeight, gussetNum, gussetRemainder } = this.bordure;
    const cut = gussetRemainder > 0 ? faces : 0;
    if (cut) this.showPlate(PLATE.cut, cut, TYPE_PLATE_REMAINDER, gussetRemainder);
    if (gussetNum > cut) this.showPlate(PLATE.whole, gussetNum - cut, TYPE_PLATE_ITEM, gussetHeight);
  }

  private showPlate(height: number, count: number, type: number, size: number): void {
    const { sheet, x } = this;
    PocketDrawUtil.drawPlate(sheet, x, FOOT - height, height);
    sheet.text(count > 1 ? `扣板x${count}` : '扣板', { x: x + PLATE.width / 2, y: FOOT + 20 });
    this.measure(new PocketRulerData(type, x, FOOT - height, FOOT, false, String(size)));
    this.x += PLATE.width + GAP;
  }

  private showWall(kind: string): void {
    const { bordure, sheet, x } = this;
    const edge = x + WALL.width;
    this.showBricks();
    const rulers = PocketDrawUtil.draw(sheet, edge, WALL.y, FOOT, bordure);
    for (const ruler of rulers) {
      ruler.start.x = ruler.end.x = edge + PocketDrawUtil.width + REACH;
      this.measure(ruler);
    }
    this.measure(new PocketRulerData(TYPE_WALL, x, WALL.y, FOOT, true, `墙厚：${bordure.holeThickness}`));
    const middle = x + WALL.width / 2;
    sheet.text('室外', { x: middle, y: 20 }, { size: 40 });
    sheet.text('室内', { x: middle, y: 390 }, { size: 40 });
    const title = [kind, bordure.bordureProfileName || '无', PocketDiagram.borderlable(bordure.borderNum)];
    sheet.text(title.join('-'), { x: middle, y: 450 }, { size: 40 });
  }

  private showBricks(): void {
    const { sheet, x } = this;
    sheet.polygon(box(x, WALL.y, WALL.width, WALL.height), { fill: '#f7b5b5', color: '#000000', opacity: 1, width: 2 });
    for (let y = WALL.y, odd = true; y < FOOT; y += BRICK.height, odd = !odd) {
      const next = Math.min(y + BRICK.height, FOOT);
      if (next < FOOT)
        sheet.line([
          { x, y: next },
          { x: x + WALL.width, y: next },
        ]);
      for (let joint = odd ? BRICK.width / 2 : BRICK.width; joint < WALL.width; joint += BRICK.width)
        sheet.line([
          { x: x + joint, y },
          { x: x + joint, y: next },
        ]);
    }
  }

  /** Beside what it measures, with its text along the line. What can't be typed is grey. */
  private measure(ruler: PocketRulerData): void {
    const { edit, end, start, text } = ruler;
    const color = edit ? '#000000' : '#909090';
    const x = start.x - REACH / 2;
    for (const { y } of [start, end])
      this.sheet.line(
        [
          { x: start.x, y },
          { x: start.x - REACH, y },
        ],
        { color },
      );
    this.sheet.line(
      [
        { x, y: start.y },
        { x, y: end.y },
      ],
      { color },
    );
    this.sheet.text(text, { x, y: (start.y + end.y) / 2 }, { size: 16, angle: -Math.PI / 2 });
    this.rulers.push(ruler);
  }
}
