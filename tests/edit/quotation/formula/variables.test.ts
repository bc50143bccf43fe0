import { expect, test, vi } from 'vitest';
import { SchemeRailData } from '@edit/catalog/schemes/SchemeRailData';
import { PartCode } from '@edit/codes/PartCode';
import { QuotationVariable } from '@edit/codes/QuotationVariable';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartMetalFanData } from '@edit/document/hardware/PartMetalFanData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartData } from '@edit/document/parts/PartData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { FillRail } from '@edit/document/rails/FillRail';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { VariableUtil } from '@edit/quotation/formula/VariableUtil';
import { MODELS } from '../../../../backend/demo/definitions/plans';
import { openDesign, partOf, WINDOW } from '../demoWindow';

const { CORNER, FAN, FRAME, LEAF, METAL_FAN, SECTION_FAN, SECTION_FRAME, SECTION_STICK } = PartCode;

/** Values by name; those that no part has are left out. */
type Values = Readonly<Record<string, unknown>>;

const compute = (formula: string, part: PartData | (PartData | null)[]) =>
  VariableUtil.value(formula, part, DWConfig.instance.project.data, 0, true);
const valuesOf = (part: PartData, values: Values): Values =>
  Object.fromEntries(Object.keys(values).map((name) => [name, compute(name, part).data]));

/** Sizes in mm and m², worked out from the drawing; prices and names as the demo store has them. */
// prettier-ignore
const VALUES: readonly [category: string, code: string, place: number, values: Values][] = [
  ['project', FRAME, 0, {
    cnt: 1, cntk: 1, cntzjl: 0, cntzg: 1, cntzs: 0, cntzb: 1, bldscnt: 1, kth: 0, dkwth: 1500, dkhigh: 1200,
    dkarea: 1.8, skarea: 1.8, jqzarea: 1.8, kbzqh: 0, skbzqh: 0, xkbzqh: 0, cthigh: 0, xczlhz: 19.29,
    mdzk: 1, mdtp: '', mdcode: '0',
  }],
  ['frame', FRAME, 0, {
    kprc: 680, kwth: 1500, khigh: 1200, karea: 1.8, kaprc: 0, kbprc: 60, kadj: 0, kbdj: 60, khc: 0,
    kwjhigh: 0, kgdarea: 0.72, khdarea: 1.08, kblarea: 1.37, khbgwth: 758, kbys: 0, kths: 70, kxzarea: 1.8,
    kzjarea: 1.8, fahigh: 0, falen: 0, kzcnt: 2, kgcnt: 1, khcnt: 1, khbcnt: 1, kbcnt: 1, kscnt: 0, kfcnt: 0,
    fgcnt: 2, karcn: 0, kxz: 0, btyt: 1, btbs: 4, btwz: '', kbsl: 0, ygcnt: 0, hgcnt: 0, xacnt: 0, hacnt: 0,
    ktcnt: 1, kacid: '31', kbcid: '32', kzcid: '', kaclu: '哑光白', kbclu: '深空灰', katp: '喷涂', kbtp: '喷涂',
    kstp: '组合', kgbh: '', procode: 'LA70C', kmbid: '411', kdbid: '411', kfabh: 'K01', kfamc: '矩形框',
    kfspp: '10', kcpid: '1101', kxlid: '11', kiszk: true, kisab: true, kmbyz: true, kdbyz: true, kisdk: false,
  }],
  ['leaf', LEAF, 1, {
    zswth: 900, zshigh: 1200, zsarea: 1.08, zsprc: 260, zsnwth: 834, zsnhigh: 1110, zsbwth: 758, zsswth: 0,
    zshcnt: 1, zsbcnt: 1, zsscnt: 0, zsfcnt: 0, zsfg: 1, zsgd: 1, zsbszt: 0, zssszt: 0, zszhk: false,
    zszyf: '梃', zssyf: '框', zsyyf: '框', zsxyf: '框',
  }],
  ['fan', FAN, 1, {
    sztcnt: 0, swth: 900, shigh: 1200, sarea: 1.08, sprc: 0, sfjg: 0, snwth: 758, snhigh: 1034, sjwth: 758,
    sjhigh: 1034, snarea: 0.7838, sth: 22, wjsum: 161, blsum: 60, gysum: 0, blyks: 0, blfks: 0, isqx: false,
  }],
  ['section', SECTION_STICK, 0, {
    xcbh: 'LA70-T', xcwth: 72, xchigh: 70, xclen: 1116, sarc: 0, iska: false, iskb: false, xcanum: 'LA70-K',
    xcbnum: 'LA70-K', xcaqj: '90', xcbqj: '90', wjkm: '', xsbm: '00', djclbm: 0, wjx: 0, wjxd: 0,
  }],
  ['current', FAN, 1, {
    blfa: '5+12A+5', blfanum: 'ZK22', blfaprc: 120, stier: 2, blgy: '空', blgynum: '000', blgytpid: '0',
    ssnum: 'BL5', swnum: 'BL5', zsblfa: '5+12A+5', zsblfanum: 'ZK22', zsblgy: '空', zsblgytpid: '0',
    zsblgynum: '000', zssw: '', zsswnum: '', wjid: '601', wjna: '平开执手', wjnum: 'ZS01', wjtpid: '51',
    blprc: 30, bltpna: '白玻', bltpid: 1, blna: '5', blhd: 5, dshigh: 1034, zsbhigh: 1034, zsshigh: 0,
    zkhds: '12A', zkhd: 0, len: 1200, xlzk: 1,
  }],
];

// prettier-ignore
const CORNER_VALUES: Values = {
  zpmz: 2.1, zprc: 260, zawth: 80, zbwth: 80, zzjjd: 90, zaprc: 0, zbprc: 60, zisab: true, zacid: '31',
  zbcid: '32', zaclu: '哑光白', zbclu: '深空灰', zatp: '喷涂', zbtp: '喷涂', zcpid: '1101', zxlid: '11', zmkbh: 'Z1',
};

test('a window’s variables have the values of its drawing, in both coordinates', () => {
  const { plan } = openDesign();
  for (const coords of ['flash', 'a3d']) {
    plan.coords = coords;
    for (const [category, code, place, values] of VALUES)
      expect(valuesOf(partOf(code, place), values), `${category} on ${coords}`).toEqual(values);
  }
});

test('every name has a value for some part, or is known to have none', () => {
  const { plan } = openDesign();
  const { VARIABLES, WITHOUT_VALUE } = QuotationVariable;
  const missing = ['kzprc', 'kztp', 'djclx']; // a third colour, and a bar's neighbour
  const tested = [...VALUES.flatMap(([, , , values]) => Object.keys(values)), ...Object.keys(CORNER_VALUES)];
  expect([...tested, ...WITHOUT_VALUE, ...missing].sort()).toEqual([...VARIABLES.keys()].sort());
  const parts = plan.parts.toArray();
  for (const name of [...WITHOUT_VALUE, ...missing])
    for (const part of parts)
      expect(compute(name, part), `${name} of ${part.code}`).toMatchObject({ code: 400, data: 0 });
});

test('a corner post has a second colour only where its bars show it', () => {
  openDesign(MODELS[3]!.design);
  const post = partOf<PartCornerData>(CORNER);
  expect(valuesOf(post, CORNER_VALUES)).toEqual(CORNER_VALUES);
  const shown = vi.spyOn(post, 'colorType', 'get').mockReturnValue('A');
  const one = { zbprc: 0, zisab: false, zbcid: '31', zbclu: '哑光白' };
  expect(valuesOf(post, one)).toEqual(one);
  shown.mockRestore();
  post.multiColor = false;
  expect(valuesOf(post, { zisab: 0, zbcid: 0 })).toEqual({ zisab: false, zbcid: '31' });
  expect(valuesOf(post, { cntk: 0, cntzjl: 0, skarea: 0, jqzarea: 0 })).toEqual({
    cntk: 2,
    cntzjl: 1,
    skarea: 3.6,
    jqzarea: 3.84, // with the post: 80 + 80 wide
  });
});

test('an arched frame counts what is bent', () => {
  openDesign(MODELS[2]!.design);
  const arched = {
    kxz: 1,
    karcn: 1,
    khc: 1334.4,
    hacnt: 1,
    xacnt: 0,
    hgcnt: 1,
    ygcnt: 1,
    karea: 2.04,
    kxzarea: 1.9468,
  };
  expect(valuesOf(partOf(FRAME), arched)).toEqual(arched);
  expect(valuesOf(partOf(SECTION_FRAME, 1), { sarc: 0, len: 0 })).toEqual({ sarc: 1, len: 1334.39 });
});

test('of several fills a number behind the name chooses', () => {
  openDesign({ ...WINDOW, glass: '5+6A+5+6A+5' });
  const { glass, layers } = partOf<PartGlassData>(PartCode.GLASS);
  glass!.hollowThicknesses = ['12', '9'];
  layers![0]!.profile = DWConfig.instance.profile.glasses.get('413')!;
  // prettier-ignore
  const values = {
    blfa: '5+6A+5+6A+5', blfa1: '5+6A+5+6A+5', blfa2: '', blprc: 30, blprc1: 60, blprc3: 30, blprc4: 0,
    zkhds: '9', zkhds1: '12', zkhds2: '9', zkhd5: 9, len2: 1200, len: 1200, len1: 600, len9: 0,
  };
  expect(valuesOf(partOf(FAN), values)).toEqual(values);
});

test('the pieces of a divided fill are counted from 1', () => {
  openDesign();
  const fan = partOf<PartFanData>(FAN, 1);
  const pieces = [
    { index: 1, glassID: '421', percentHeight: 0.25 },
    { index: 2, glassID: '423', percentHeight: 0.75 },
  ];
  fan.rail = new SchemeRailData({ id: '1', numRails: 1 });
  fan.fillRails = pieces.map((piece) => Object.assign(new FillRail(piece), { fan }));
  const values = { blfa: '', blfa1: '5+12A+5', blfa2: '6单玻', blfa3: '', dshigh: 0, dshigh1: 258.5, sztcnt: 1 };
  expect(valuesOf(fan, values)).toEqual(values);
});

test('machining compares a bar with its hardware or with a mullion that meets it', () => {
  openDesign();
  const mullion = partOf(SECTION_STICK);
  // The frame's outline runs clockwise: its upper bar from the left, its lower one from the right.
  expect([1, 3].map((side) => compute('djclx', [partOf(SECTION_FRAME, side), mullion]).data)).toEqual([600, 900]);
  const [bar, handle] = [partOf<PartSectionData>(SECTION_FAN), partOf<PartMetalFanData>(METAL_FAN)];
  expect(compute("wjx+'/'+wjxd+'/'+xsbm", [bar, handle]).data).toBe('566/566/00');
  bar.profile!.setProperty('discernCode', 'A1');
  handle.profile!.setProperty('discernCode', '07');
  expect(compute("xsbm+'/'+wjkm+'/'+djclbm+'/'+1djclbm", [bar, handle]).data).toBe('A107/07/7/107');
});
