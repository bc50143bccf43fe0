import { PartCode } from '@edit/codes/PartCode';
import type { PartGauzeData } from '@edit/document/fills/PartGauzeData';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { AreaData } from '@edit/document/graph/AreaData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import { GauzeChangeCommand } from '@edit/edits/fills/GauzeChangeCommand';
import { GlassYarnCancleCommand } from '@edit/edits/fills/GlassYarnCancleCommand';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { ElevationArcChangeCommand } from '@edit/edits/frames/ElevationArcChangeCommand';
import { VertexChangeCommand } from '@edit/edits/frames/VertexChangeCommand';
import { VertexDragCommand } from '@edit/edits/frames/VertexDragCommand';
import { StickAddCommand } from '@edit/edits/mullions/StickAddCommand';
import { FanAllAddRailCommand } from '@edit/edits/rails/FanAllAddRailCommand';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { ArcMathUtil } from '@edit/geometry/ArcMathUtil';
import { designPlan } from '@tests/fixtures/designPlan';
import { run } from '@tests/fixtures/edits';
import { addLeaf, stickScheme } from '@tests/fixtures/fillings';
import { addBeside, addFirstFrame } from '@tests/fixtures/frames';
import type { FrameDesign, Opening } from '../../../backend/demo/definitions/plans';
import { partOf } from './demoWindow';

/** A line of a price sheet: a unit's price and how many of it. */
type Line = readonly [label: string, price: number, quantity: number];

export interface DemoWindow {
  readonly name: string;
  readonly product: string;
  readonly draw: () => void;
  readonly lines: readonly Line[];
  readonly sum: number;
  /** What is listed beside the parts that are drawn: names with lengths or sizes in mm, and how many. */
  readonly extras?: Readonly<Record<string, number>>;
  /** Corner cleats: one for each corner of a frame, 4 for a sash, and 2 in its pack. */
  readonly cleats?: number;
}

const [WINDOW, DOOR, SLIDER] = ['1101', '1102', '1201'];
const columns = (...parts: (readonly [number, Opening])[]): Opening => ({ axis: 'x', parts });
const rows = (...parts: (readonly [number, Opening])[]): Opening => ({ axis: 'y', parts });

const one =
  (width: number, height: number, opening: Opening, more: Partial<FrameDesign> = {}, product = WINDOW!) =>
  (): void =>
    designPlan({ product, frames: [{ width, height, opening, ...more }] });

/** @param type a FanType; 99 for that of the first sash */
function rail(name: string, type = 99): void {
  const scheme = DWConfig.instance.rails.find(({ label }) => label === name)!;
  run(new FanAllAddRailCommand(partOf<PartFanData>(PartCode.FAN), scheme, type));
}

function shaped(shape: string, width: number, height: number) {
  const frame = addFirstFrame(shape);
  run(new VertexChangeCommand(frame, 'x', width));
  run(new VertexChangeCommand(frame, 'y', height));
  return frame;
}

/** What every casement costs beside its leaf: a handle and a pack. */
const FITTINGS: Line = ['五金', 161, 1];

/**
 * Every kind of window that the demo store sells, with its price worked out by hand. Glass lies 47 mm behind the outer side
 * of a frame and 23 mm beside the middle of a mullion; in an inward sash 83 and 59 mm. The casement series costs 680 a
 * square metre and 60 for its outdoor colour.
 */
export const DEMO_WINDOWS: readonly DemoWindow[] = [
  {
    name: 'fixed light',
    product: WINDOW!,
    draw: one(900, 1200, '固定亮'),
    lines: [
      ['门窗基价', 740, 1.08],
      ['玻璃', 120, 0.8914], // 806 x 1106
    ],
    sum: 906.17,
  },
  {
    name: 'casement beside a fixed light',
    product: WINDOW!,
    draw: one(1500, 1200, columns([600, '固定亮'], [900, '右内开'])),
    lines: [
      ['门窗基价', 740, 1.8],
      ['玻璃', 120, 0.5862], // 530 x 1106
      ['开启扇', 260, 1],
      ['玻璃', 120, 0.7838], // 758 x 1034
      FITTINGS,
    ],
    sum: 1917.4,
    cleats: 10,
  },
  {
    name: 'tilting casement',
    product: WINDOW!,
    draw: one(700, 1200, '左内开内倒'),
    lines: [
      ['门窗基价', 740, 0.84],
      ['开启扇', 360, 1],
      ['玻璃', 120, 0.5522], // 534 x 1034
      FITTINGS,
    ],
    sum: 1208.86,
  },
  {
    name: 'top-hung sash in a transfer frame',
    product: WINDOW!,
    draw: one(700, 1000, '上悬外开'),
    lines: [
      ['门窗基价', 740, 0.7],
      ['开启扇', 320, 1],
      ['玻璃', 120, 0.4184], // 93 mm behind the frame: 514 x 814
      FITTINGS,
    ],
    sum: 1049.21,
  },
  {
    name: 'door under a light',
    product: DOOR!,
    draw: one(1000, 2400, rows([400, '固定亮'], [2000, '左外开']), {}, DOOR),
    lines: [
      ['门窗基价', 740, 2.4],
      ['玻璃', 120, 0.299], // 906 x 330
      ['开启扇', 300, 1],
      ['玻璃', 120, 1.4961], // 93 mm behind the frame, 69 beside the mullion: 814 x 1838
      FITTINGS,
    ],
    sum: 2452.41,
  },
  {
    name: 'casement with a screen',
    product: WINDOW!,
    draw: one(800, 1200, '左内开带纱'),
    lines: [
      ['门窗基价', 740, 0.96],
      ['开启扇', 380, 1],
      ['玻璃', 120, 0.6556], // 634 x 1034
      FITTINGS,
    ],
    sum: 1330.07,
  },
  {
    name: 'casement with a woven mesh',
    product: WINDOW!,
    draw: one(800, 1200, '左内开带防盗网'),
    lines: [['门窗基价', 740, 0.96], ['开启扇', 520, 1], ['玻璃', 120, 0.6556], FITTINGS],
    sum: 1470.07,
    extras: { '金刚网 636 x 1036': 1 },
  },
  {
    name: 'casement with security bars',
    product: WINDOW!,
    draw() {
      one(800, 1200, '左内开带防盗网')();
      const bars = DWConfig.instance.profile.gauzes.get('452')!;
      run(new GauzeChangeCommand(partOf<PartGauzeData>(PartCode.GAUZE), bars));
    },
    lines: [['门窗基价', 740, 0.96], ['开启扇', 520, 1], ['玻璃', 120, 0.6556], FITTINGS],
    sum: 1470.07,
    extras: { '防盗条 1036': 6 },
  },
  {
    name: 'casement with two rails',
    product: WINDOW!,
    draw() {
      one(900, 1200, '右内开')();
      rail('三等分');
    },
    lines: [
      ['门窗基价', 740, 1.08],
      ['开启扇', 260, 1],
      ['玻璃', 120, 0.7208], // 734 x (1034 - 2 x 26)
      FITTINGS,
      ['扇中横', 45, 1.488], // 2 x 744
    ],
    sum: 1373.66,
    extras: { '扇中横料 744': 2 },
  },
  {
    name: 'fixed light with a rail',
    product: WINDOW!,
    draw() {
      one(900, 1200, '固定亮')();
      rail('二等分');
    },
    lines: [
      ['门窗基价', 740, 1.08],
      ['玻璃', 120, 0.8705], // 806 x (1106 - 26)
      ['扇中横', 45, 0.816],
    ],
    sum: 940.38,
    extras: { '扇中横料 816': 1 },
  },
  {
    name: 'screen with a rail',
    product: WINDOW!,
    draw() {
      one(800, 1200, '左内开带纱')();
      rail('二等分', 3);
    },
    lines: [
      ['门窗基价', 740, 0.96],
      ['开启扇', 380, 1],
      ['玻璃', 120, 0.6556],
      FITTINGS,
      ['扇中横', 45, 0.62], // the screen is 644 mm wide, 12 of them in each groove
    ],
    sum: 1357.97,
    extras: { '纱扇中横料 620': 1 },
  },
  {
    name: 'sliding panels with rails',
    product: SLIDER!,
    draw() {
      one(1800, 1400, '两扇推拉带纱', {}, SLIDER)();
      rail('二等分');
    },
    lines: [
      ['门窗基价', 720, 2.52],
      ['开启扇', 420, 1],
      ['玻璃', 60, 1.0037], // 816 x (1256 - 26)
      ['五金', 90, 1], // the first one has the lock
      ['扇中横', 45, 0.792],
      ['玻璃', 60, 1.0037],
      ['五金', 60, 1],
      ['扇中横', 45, 0.792],
    ],
    sum: 2576.12,
    extras: { '推拉扇中横料 792': 2 },
  },
  {
    name: 'four sliding panels',
    product: SLIDER!,
    draw: one(3200, 1500, '四扇推拉带纱', {}, SLIDER),
    lines: [
      ['门窗基价', 720, 4.8],
      ['开启扇', 680, 1],
      // The first two share 1600 mm, 72 of them beside the frame, 24 at their own line and 39 in the middle: 732.5 x 1356
      ['玻璃', 60, 0.9933],
      ['五金', 60, 1],
      ['玻璃', 60, 0.9933],
      ['五金', 98, 1], // with the lock
      ['玻璃', 60, 0.9933],
      ['五金', 60, 1],
      ['玻璃', 60, 0.9933],
      ['五金', 60, 1],
    ],
    sum: 4652.4,
  },
  {
    name: 'cancelled pane',
    product: WINDOW!,
    draw() {
      one(1500, 1200, columns([600, '固定亮'], [900, '右内开']))();
      run(new GlassYarnCancleCommand([partOf<PartGlassData>(PartCode.GLASS)], true));
    },
    lines: [['门窗基价', 740, 1.8], ['开启扇', 260, 1], ['玻璃', 120, 0.7838], FITTINGS],
    sum: 1847.06,
  },
  {
    name: 'L with a level mullion',
    product: WINDOW!,
    draw() {
      const { area, bounds } = shaped('missing_tr', 1800, 1600);
      const [left, y] = [bounds!.left, bounds!.bottom - 1200];
      run(
        new StickAddCommand(stickScheme('自由梃'), area!, [
          { x: left, y },
          { x: left + 1800, y },
        ]),
      );
      for (const part of area!.children as readonly AreaData[]) addLeaf(part, '异形固定亮');
    },
    lines: [
      ['门窗基价', 920, 2.88],
      ['异形加价', 300, 1],
      ['玻璃', 120, 0.563], // 1706 x 330
      ['玻璃', 120, 1.9278], // in a box of 1706 x 1130
    ],
    sum: 3248.5,
    cleats: 6,
  },
  {
    name: 'arch over two casements',
    product: WINDOW!,
    draw: one(1200, 1700, rows([600, '异形固定亮'], [1100, columns([600, '左内开'], [600, '右内开'])]), {
      scheme: '拱形框',
    }),
    lines: [
      ['门窗基价', 840, 2.04],
      ['异形加价', 300, 1],
      ['玻璃', 120, 0.5862], // in a box of 1106 x 530
      ['开启扇', 260, 1],
      ['玻璃', 120, 0.4388], // 458 x 958
      FITTINGS,
      ['开启扇', 260, 1],
      ['玻璃', 120, 0.4388],
      FITTINGS,
    ],
    sum: 3031.26,
  },
  {
    name: 'semicircle',
    product: WINDOW!,
    draw: one(1600, 800, '异形固定亮', { scheme: '半圆框' }),
    lines: [
      ['门窗基价', 880, 1.28],
      ['异形加价', 300, 1],
      ['玻璃', 120, 1.0612], // 2 x √(753² - 47²) = 1503.1, 753 - 47 = 706
    ],
    sum: 1553.74,
    cleats: 2,
  },
  {
    name: 'slanted top',
    product: WINDOW!,
    draw() {
      const frame = shaped('free', 1200, 1500);
      const { right, top } = frame.bounds!;
      const corner = frame.area!.vertexes.find(({ x, y }) => x === right && y === top)!;
      run(new VertexDragCommand(corner, corner.x, corner.y + 300));
      addLeaf(frame.area!, '异形固定亮');
    },
    lines: [
      ['门窗基价', 960, 1.8],
      ['异形加价', 300, 1],
      ['玻璃', 120, 1.5404], // 1106 wide; 1500 - 47 / 4 - 47 x √(1 + 1 / 16) - 47 = 1392.8 high
    ],
    sum: 2212.85,
    cleats: 4,
  },
  {
    name: 'casing on three sides',
    product: WINDOW!,
    draw() {
      one(900, 1200, '右内开')();
      const boards = { type: '双包占中', material: '包套平板', borderNum: 3, wrappingPosition: '左右上' };
      ReferLogics.instance.pocket.choose({ ...boards, plate: '扣板40', holeThickness: 240, useType: 1 });
    },
    lines: [
      ['门窗基价', 740, 1.08],
      ['包套', 45, 6.6], // 2 x (2 x 1200 + 900)
      ['扣板', 12, 13.2], // 65 mm on each face take two plates of 40
      ['开启扇', 260, 1],
      ['玻璃', 120, 0.759], // 734 x 1034
      FITTINGS,
    ],
    sum: 1766.68,
    extras: { '包套平板 1280': 4, '包套平板 900': 2, '扣板40 1200': 8, '扣板40 900': 4 },
  },
  {
    name: 'corner with a post',
    product: WINDOW!,
    draw() {
      const frames = [
        { width: 600, height: 1500, opening: '左内开' },
        { width: 900, height: 1500, opening: '固定亮' },
      ];
      designPlan({ product: WINDOW!, post: '90°转角', frames });
    },
    lines: [
      ['门窗基价', 740, 0.9],
      ['开启扇', 260, 1],
      ['玻璃', 120, 0.579], // 434 x 1334
      FITTINGS,
      ['转角料', 260, 1.5],
      ['门窗基价', 740, 1.35],
      ['玻璃', 120, 1.1332], // 806 x 1406
    ],
    sum: 2681.46,
  },
  {
    name: 'two frames side by side',
    product: WINDOW!,
    draw() {
      const first = shaped('square', 900, 1200);
      const second = addBeside(first, DockUtil.RIGHT);
      run(new VertexChangeCommand(second, 'x', 600));
      addLeaf(first.area!, '固定亮');
      addLeaf(second.area!, '左内开');
    },
    lines: [
      ['门窗基价', 740, 1.08],
      ['门窗基价', 740, 0.72],
      ['玻璃', 120, 0.8914],
      ['开启扇', 260, 1],
      ['玻璃', 120, 0.4488], // 434 x 1034
      FITTINGS,
    ],
    sum: 1913.83,
  },
  {
    name: 'bent frame',
    product: WINDOW!,
    draw() {
      one(1800, 1400, columns([900, '固定亮'], [900, '固定亮']))();
      const [frame] = DWConfig.instance.project.data!.frames;
      run(new ElevationArcChangeCommand(frame!, null, ArcMathUtil.calcArc3(1800, 1800)));
    },
    lines: [
      ['门窗基价', 740, 2.52],
      ['异形加价', 300, 1],
      ['玻璃', 120, 1.084], // 830 x 1306
      ['玻璃', 120, 1.084],
    ],
    sum: 2424.96,
  },
  {
    name: 'high mullion, which is reinforced',
    product: WINDOW!,
    draw: one(1600, 2200, columns([800, '固定亮'], [800, '固定亮'])),
    lines: [
      ['门窗基价', 740, 3.52],
      ['玻璃', 120, 1.5374], // 730 x 2106
      ['玻璃', 120, 1.5374],
    ],
    sum: 2973.78,
  },
];
