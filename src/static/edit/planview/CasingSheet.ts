import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import { PocketType } from '@edit/codes/PocketType';
import { ProfileType } from '@edit/codes/ProfileType';
import type { BordureData } from '@edit/document/casing/BordureData';
import { PocketRulerData } from '@edit/document/casing/PocketRulerData';
import { OrderOptionUtil } from '@edit/document/parts/OrderOptionUtil';
import { OpenPlan } from '@edit/document/plan/OpenPlan';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Sheet } from './Sheet';

const { TYPE_EMPTY, TYPE_FRAME, TYPE_PLATE, TYPE_POCKET, TYPE_WALL } = PocketRulerData;
const { POCKET_DOUBLE_CENTER, POCKET_DOUBLE_CENTER_NOPLATE, POCKET_INSIDE } = PocketType;

/** The wall is drawn as high as this, whatever its thickness, and no depth lower than its number needs. In px. */
const WALL = { width: 170, height: 300 };
const LOWEST = 34;
/** How far boards reach over the face of the wall, and how thick they are. */
const REACH = 90;
const BOARD = 10;
/** Size of the frame across the opening, and of a plate beside the section. */
const FRAME = 74;
const PLATE = 44;
const GAP = 70;
const INK = {
  board: '#9a6b3f',
  brick: '#e9d2c7',
  frame: '#3c4858',
  guide: '#a3adba',
  plate: '#c9a77f',
  size: '#224499',
};
const SIDES = ['', '', '两边包', '三边包', '四边包'];

/** A layer across the wall, from outdoors to indoors. */
export interface CasingLayer {
  /** A type of `PocketRulerData`. */
  readonly type: number;
  /** In mm. */
  readonly depth: number;
}

/** A size that can be typed anew, where it stands on the drawing. */
export interface CasingField extends CasingLayer {
  readonly x: number;
  readonly y: number;
}

/** The layers that make up the wall. Room that nothing covers is one, too. */
export function casingLayers(casing: BordureData): CasingLayer[] {
  const type = String(casing.bordureTypeOption?.value);
  const { bordureOccupyBottom, bordureOccupyTop, frameOccupy, gussetOccupyBottom, gussetOccupyTop } = casing;
  const used = [bordureOccupyTop, gussetOccupyTop, frameOccupy, gussetOccupyBottom, bordureOccupyBottom];
  const rest = MathUtil.float(casing.holeThickness - used.reduce((sum, depth) => sum + depth, 0), 2);
  // Room stands where the frame doesn't: on the other side, or on both of one that stands in the middle.
  const outdoors = { [POCKET_INSIDE]: 1, [POCKET_DOUBLE_CENTER_NOPLATE]: 0.5 }[type] ?? 0;
  const layers: CasingLayer[] = [
    { type: TYPE_POCKET, depth: bordureOccupyTop },
    { type: TYPE_EMPTY, depth: rest * outdoors },
    { type: TYPE_PLATE, depth: gussetOccupyTop },
    { type: TYPE_FRAME, depth: frameOccupy },
    { type: TYPE_PLATE, depth: gussetOccupyBottom },
    { type: TYPE_EMPTY, depth: rest * (1 - outdoors) },
    { type: TYPE_POCKET, depth: bordureOccupyBottom },
  ];
  return layers.filter(({ depth }) => depth > 0);
}

/** The casing in section through the wall, with its depths, its cover plates beside it and a title. */
export class CasingSheet {
  readonly sheet = new Sheet();
  readonly fields: CasingField[] = [];

  /**
   * @param casing with its plates counted
   * @param lettering how much larger texts are, and the room for them: the whole may be shown small
   */
  constructor(
    readonly casing: BordureData,
    private readonly lettering = 1,
  ) {
    const left = this.drawPlates();
    const right = this.drawSection(left);
    this.sheet.text(this.title, { x: right / 2, y: WALL.height + 90 * lettering }, { size: 20 * lettering });
  }

  /** Kind, material, way of mounting and wrapped sides. */
  get title(): string {
    const { bordureProfileName, bordureTypeOption, borderNum, wrappingPosition } = this.casing;
    const frame = OpenPlan.data?.mainFrame;
    const material = ProfileUtil.retrieveProfile(bordureProfileName, ProfileType.SECTION, 'number')?.label || '无';
    const around = frame?.bom?.coveringNum ? [SIDES[borderNum] || '无', wrappingPosition || ''] : [];
    const mode = OrderOptionUtil.retrieveOptionVariableData('bkfs', frame)?.value ?? '';
    return [bordureTypeOption?.value, material, mode, ...around].filter((part) => part !== '').join('-');
  }

  /** A plate that was cut, and a whole one, each with its number. @returns where the section begins */
  private drawPlates(): number {
    const { casing, lettering } = this;
    const { bordureTypeOption, gussetHeight, gussetNum, gussetRemainder } = casing;
    const faces = bordureTypeOption?.value === POCKET_DOUBLE_CENTER ? 2 : 1;
    const cut = gussetRemainder > 0 ? Math.min(faces, gussetNum) : 0;
    let x = 0;
    for (const { count, height } of [
      { count: cut, height: gussetRemainder },
      { count: gussetNum - cut, height: gussetHeight },
    ]) {
      if (count <= 0) continue;
      const high = height === gussetHeight ? WALL.height * 0.6 : WALL.height * 0.35;
      const top = WALL.height - high;
      this.box(x, top, PLATE, high, INK.plate);
      for (let rung = top + 20; rung < WALL.height; rung += 20)
        this.sheet.line(
          [
            { x, y: rung },
            { x: x + PLATE, y: rung },
          ],
          { color: INK.board },
        );
      this.sheet.text(
        String(height),
        { x: x + PLATE / 2, y: top + high / 2 },
        { size: 18 * lettering, color: INK.size, angle: -Math.PI / 2 },
      );
      this.sheet.text(`扣板x${count}`, { x: x + PLATE / 2, y: WALL.height + 26 * lettering }, { size: 16 * lettering });
      x += PLATE + GAP * lettering;
    }
    return x ? x + GAP : 0;
  }

  private drawSection(left: number): number {
    const { casing, lettering, sheet } = this;
    const { holeThickness } = casing;
    const layers = casingLayers(casing);
    const heights = heightsOf(layers, LOWEST * lettering);
    const total = heights.reduce((sum, height) => sum + height, 0);
    const top = (WALL.height - total) / 2;
    const edge = left + REACH + WALL.width; // where the opening begins
    this.box(edge - WALL.width, top, WALL.width, total, INK.brick);
    for (let y = top + 25, odd = 0; y < top + total; y += 25, odd ^= 1) {
      sheet.line(
        [
          { x: edge - WALL.width, y },
          { x: edge, y },
        ],
        { color: '#c9a493' },
      );
      for (let x = edge - WALL.width + (odd ? 24 : 48); x < edge; x += 48)
        sheet.line(
          [
            { x, y: y - 25 },
            { x, y },
          ],
          { color: '#c9a493' },
        );
    }
    let y = top;
    layers.forEach((layer, i) => {
      const height = heights[i]!;
      const isFirst = i === 0;
      if (layer.type === TYPE_POCKET) {
        // The board turns round the corner of the wall, over its face.
        this.box(edge, y, BOARD, height, INK.board);
        this.box(edge - REACH, isFirst ? y - BOARD : y + height, REACH + BOARD, BOARD, INK.board);
      } else if (layer.type === TYPE_PLATE) {
        this.box(edge + 4, y + 1, BOARD, height - 2, INK.plate);
      } else if (layer.type === TYPE_FRAME) {
        this.box(edge, y, FRAME, height, '#d5dae1', INK.frame);
        this.box(edge + 8, y + 8, FRAME - 16, height - 16, '#ffffff', INK.frame);
      }
      this.size(layer, edge + FRAME + 50, y, height, edge + FRAME + 10);
      y += height;
    });
    const wall = edge - WALL.width;
    this.size({ type: TYPE_WALL, depth: holeThickness }, wall - 44, top, total, wall - 8);
    const middle = edge + FRAME / 2;
    sheet.text('室外', { x: middle, y: top - 34 * lettering }, { size: 18 * lettering });
    sheet.text('室内', { x: middle, y: top + total + 34 * lettering }, { size: 18 * lettering });
    return edge + FRAME + 50 + 60 * lettering;
  }

  /** @param from where the section ends that is measured; thin lines lead from there */
  private size(layer: CasingLayer, x: number, y: number, height: number, from: number): void {
    const { lettering, sheet } = this;
    for (const end of [y, y + height])
      sheet.line(
        [
          { x: from, y: end },
          { x, y: end },
        ],
        { color: INK.guide },
      );
    sheet.line(
      [
        { x, y },
        { x, y: y + height },
      ],
      { color: INK.size },
    );
    for (const end of [y, y + height])
      sheet.line(
        [
          { x: x - 6, y: end },
          { x: x + 6, y: end },
        ],
        { color: INK.size },
      );
    const place = { x: x + 30 * lettering, y: y + height / 2 };
    const text = String(MathUtil.float(layer.depth, 2));
    sheet.text(
      layer.type === TYPE_WALL ? `墙厚${text}` : text,
      layer.type === TYPE_WALL ? { ...place, x: x - 40 * lettering } : place,
      { size: 18 * lettering, color: INK.size },
    );
    if ([TYPE_FRAME, TYPE_PLATE, TYPE_WALL].includes(layer.type))
      this.fields.push({ ...layer, ...place, x: layer.type === TYPE_WALL ? x - 40 * lettering : place.x });
  }

  private box(x: number, y: number, width: number, height: number, fill: string, color = '#111111'): void {
    const [right, bottom] = [x + width, y + height];
    const corners = [
      { x, y },
      { x: right, y },
      { x: right, y: bottom },
      { x, y: bottom },
    ];
    this.sheet.polygon(corners, { fill, color, opacity: 1 });
  }
}

/** To scale, except that thin layers get the room that their number needs. */
function heightsOf(layers: readonly CasingLayer[], lowest: number): number[] {
  const total = layers.reduce((sum, { depth }) => sum + depth, 0);
  return layers.map(({ depth }) => Math.max((depth / total) * WALL.height, lowest));
}
