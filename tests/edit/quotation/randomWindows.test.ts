import { OpenPlan } from '@edit/document/plan/OpenPlan';
import { withCoords } from '@edit/document/plan/withCoords';
import { CommandEvent } from '@edit/framework/events/CommandEvent';
import { ProjectExportBudgetCommand } from '@edit/quotation/budget/ProjectExportBudgetCommand';
import { ProfileCheckUtil } from '@edit/quotation/check/ProfileCheckUtil';
import { ProjectVaildateSapwoodCommand } from '@edit/quotation/check/ProjectVaildateSapwoodCommand';
import { ProjectExportPriceCommand } from '@edit/quotation/price/ProjectExportPriceCommand';
import { ProjectCalculateCommand } from '@edit/quotation/ProjectCalculateCommand';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { designPlan } from '@tests/fixtures/designPlan';
import { Random } from '@tests/fixtures/Random';
import { openSession } from '@tests/fixtures/session';
import { expect, test } from 'vitest';
import type { FrameDesign, Opening } from '../../../backend/demo/definitions/plans';
import { addFormulas } from './addFormulas';

/** What a workshop would write down for a window, by the lines of the profiles alone. Lengths in mm. */
class Sheet {
  readonly bars: string[] = [];
  readonly panes: string[] = [];
  price = 0;

  bar(id: string, length: number, count = 2): void {
    for (let i = 0; i < count; i++) this.bars.push(`${id} ${Math.round(length * 10) / 10}`);
  }

  box(id: string, width: number, height: number): void {
    this.bar(id, width);
    this.bar(id, height);
  }

  /** @param price for each square metre */
  pane(id: string, width: number, height: number, price = 0, layers = 1): void {
    for (let i = 0; i < layers; i++) this.panes.push([id, width, height].map((x) => Math.round(+x * 10) / 10).join());
    this.price += (price * width * height) / 1e6;
  }
}

interface Series {
  readonly product: string;
  readonly frame: string;
  readonly price: number;
  readonly mullion: (length: number) => string;
  /** How far the rebates of frame and mullion reach inward, the latter from its middle. */
  readonly rebates: readonly [frame: number, mullion: number];
  /** What fills an opening of at least this width; sizes are those between the rebates. */
  readonly leaves: Readonly<Record<string, readonly [width: number, (sheet: Sheet, w: number, h: number) => void]>>;
  /** What may stand between two frames; prices for each metre. */
  readonly posts?: Readonly<Record<string, readonly [profile: string, price: number]>>;
}

/** A sash or light with its beads and two panes, by what its bars take from the opening. */
function glazed(sheet: Sheet, width: number, height: number, bars: number): void {
  sheet.bar('121', height - bars);
  sheet.bar('121', width - bars - 36);
  sheet.pane('411', width - bars - 10, height - bars - 10, 120, 2);
}

function inward(sheet: Sheet, width: number, height: number, price: number): void {
  sheet.box('111', width + 16, height + 16);
  glazed(sheet, width, height, 72);
  sheet.price += price + 161;
}

/** Panels that slide past each other are equally wide; their bars stand side by side. */
function sliding(sheet: Sheet, height: number, rail: number, stiles: readonly string[], hardware = 60): void {
  for (const stile of stiles) sheet.bar(stile, height + 20, 1);
  sheet.bar('211', rail);
  sheet.pane('412', rail + 24, height - 68, 60);
  sheet.price += hardware;
}

const CASEMENT: Series = {
  product: '1101',
  frame: '101',
  price: 740,
  rebates: [42, 18],
  mullion: (length) => (length < 2000 ? '102' : '103'),
  posts: { '90°转角': ['141', 260], '135°转角': ['142', 240], 直拼: ['143', 90] },
  leaves: {
    固定亮: [0, (sheet, w, h) => glazed(sheet, w, h, 0)],
    右内开: [0, (sheet, w, h) => inward(sheet, w, h, 260)],
    左外开: [
      0,
      (sheet, w, h) => {
        sheet.box('131', w, h);
        sheet.box('112', w - 28, h - 28);
        glazed(sheet, w, h, 92);
        sheet.price += 300 + 161;
      },
    ],
    左内开带纱: [
      0,
      (sheet, w, h) => {
        inward(sheet, w, h, 380);
        sheet.box('114', w - 36, h - 36);
        sheet.pane('441', w - 72, h - 72);
      },
    ],
  },
};

const SLIDER: Series = {
  product: '1201',
  frame: '201',
  price: 720,
  rebates: [38, 26],
  mullion: () => '202',
  leaves: {
    固定亮: [
      0,
      (sheet, w, h) => {
        sheet.bar('221', h);
        sheet.bar('221', w - 24);
        sheet.pane('412', w - 6, h - 6, 60);
      },
    ],
    两扇推拉带纱: [
      1200,
      (sheet, w, h) => {
        const rail = (w - 140) / 2;
        sliding(sheet, h, rail, ['211', '212'], 90);
        sliding(sheet, h, rail, ['212', '211']);
        sheet.box('214', rail, h + 20);
        sheet.pane('441', rail + 24, h - 36);
        sheet.price += 420;
      },
    ],
    三扇推拉: [
      2000,
      (sheet, w, h) => {
        const rail = (w - 188) / 3;
        sliding(sheet, h, rail, ['211', '212'], 90);
        sliding(sheet, h, rail, ['212', '212']);
        sliding(sheet, h, rail, ['212', '211']);
        sheet.price += 540;
      },
    ],
  },
};

function draw(random: Random, series: Series, width: number, height: number, depth = 3): Opening {
  const [axis, size] = width > height ? (['x', width] as const) : (['y', height] as const);
  if (!depth || size < 1000 || random.chance(0.2))
    return random.pick(Object.keys(series.leaves).filter((name) => series.leaves[name]![0] <= width))!;
  const first = random.between(450, size - 450);
  const parts = [first, size - first].map(
    (length) => [length, draw(random, series, ...orient(axis, length, width, height), depth - 1)] as const,
  );
  return { axis, parts };
}
const orient = (axis: 'x' | 'y', length: number, width: number, height: number): [number, number] =>
  axis === 'x' ? [length, height] : [width, length];

/** @param rebates at the left, top, right and bottom */
function list(sheet: Sheet, series: Series, opening: Opening, width: number, height: number, rebates: number[]): void {
  const [left, top, right, bottom] = rebates as [number, number, number, number];
  const [w, h] = [width - left - right, height - top - bottom];
  if (typeof opening === 'string') return series.leaves[opening]![1](sheet, w, h);
  const { axis, parts } = opening;
  sheet.bar(series.mullion(axis === 'x' ? height : width), axis === 'x' ? h : w, 1);
  // The first part has the mullion at its right or bottom, the second at its left or top.
  const [first, second] = axis === 'x' ? [2, 0] : [3, 1];
  parts.forEach(([size, part], i) => {
    const own = rebates.map((rebate, side) => (side === (i ? second : first) ? series.rebates[1] : rebate));
    list(sheet, series, part, ...orient(axis, size, width, height), own);
  });
}

test.each([
  ['casement', CASEMENT],
  ['sliding', SLIDER],
])('%s windows of any division come out as worked out by hand', async (_name, series) => {
  for (let seed = 1; seed <= 8; seed++) {
    const random = new Random(seed);
    const frames = [0, 1].map((): FrameDesign => {
      const [width, height] = [random.between(600, 3000), random.between(600, 2600)];
      return { width, height, opening: draw(random, series, width, height) };
    });
    const sheet = new Sheet();
    for (const { height, opening, width } of frames) {
      sheet.box(series.frame, width, height);
      sheet.price += (series.price * width * height) / 1e6;
      list(sheet, series, opening, width, height, Array(4).fill(series.rebates[0]));
    }
    const post = series.posts && random.pick(Object.keys(series.posts));
    if (post) {
      // As long as both frames stand side by side.
      const length = Math.min(...frames.map(({ height }) => height));
      const [profile, price] = series.posts![post]!;
      sheet.bar(profile, length, 1);
      sheet.price += (price * length) / 1000;
    }

    const { config, logics } = openSession();
    loadDemoCatalog();
    designPlan({ product: series.product, frames, post });
    const plan = config.project.data!;
    addFormulas(plan);
    const choose = (): void => {
      ProfileCheckUtil.update(plan, (bar) => logics.expression.judgeSection(bar));
      new ProjectVaildateSapwoodCommand(plan).execute();
    };
    OpenPlan.within(plan, () => withCoords(plan, 'a3d', choose));
    Object.assign(new ProjectCalculateCommand(plan), { price: false }).execute();
    new ProjectExportPriceCommand(plan).execute();
    const lists = new ProjectExportBudgetCommand(plan);
    await new Promise((resolve) => {
      lists.addEventListener(CommandEvent.COMMAND_END, resolve);
      lists.execute();
    });
    const { fillsInView, sectionsInView } = plan.budget!;
    const drawing = JSON.stringify(frames);
    const bars = sectionsInView.map(({ finalSize, profileID }) => `${profileID} ${finalSize}`);
    expect(bars.sort(), drawing).toEqual(sheet.bars.sort());
    const panes = fillsInView.map((line) => [line.profileID, line.finalWidth, line.finalHeight].join());
    expect(panes.sort(), drawing).toEqual(sheet.panes.sort());
    expect(Math.abs(plan.price!.price - sheet.price), drawing).toBeLessThan(1); // areas are rounded
  }
});
