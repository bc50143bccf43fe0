/*
 * Checks the functions that formulas can call, such as areas, fittings, option properties and
 * drain holes, against parts of an opened design. The first group alters glass, technics, labels
 * and options once and then only reads them, and the drain tests open a fresh design so that none
 * of this reaches them. Drain holes are checked twice, by position through SectionCraftExporter
 * and by number through the formula function pskcnt, which must agree.
 */
import { beforeAll, describe, expect, test, vi } from 'vitest';
import { PartCode } from '@edit/codes/PartCode';
import { QuotationVariable } from '@edit/codes/QuotationVariable';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { OrderOptionData } from '@edit/document/parts/OrderOptionData';
import type { PartData } from '@edit/document/parts/PartData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { SectionCraftExporter } from '@edit/quotation/formula/SectionCraftExporter';
import { VariableUtil } from '@edit/quotation/formula/VariableUtil';
import { openDesign, partOf } from '../demoWindow';

const { FAN, FRAME, GLASS, LEAF, METAL_FAN, SECTION_FAN, SECTION_FRAME, SECTION_STICK, STICK } = PartCode;

/**
 * An error takes the place of the value, so a failing row shows the message instead of a bare 0.
 */
const compute = (formula: string, part: PartData): unknown => {
  const { data, error } = VariableUtil.value(formula, part, DWConfig.instance.project.data, 0, true);
  return error ?? data;
};

test('each function of the language is there', () => {
  openDesign();
  const base = ['floor', 'round', 'ceil', 'abs', 'float'];
  // The five basic names are accepted without a lookup. Any other name in the list must have a
  // function in VariableUtil.FUNCTIONS.
  for (const name of QuotationVariable.METHODS)
    expect(base.includes(name) || typeof VariableUtil.FUNCTIONS[name] === 'function', name).toBe(true);
});

describe('a window with a fixed light and a sash', () => {
  beforeAll(() => {
    openDesign();
    const [first, second] = [partOf<PartGlassData>(GLASS), partOf<PartGlassData>(GLASS, 1)];
    // Puts the searched glass into the first pane alone, so a match by '5Low-E' gives 0.6 * 1.2 =
    // 0.72 and not the 1.8 of both panes.
    first.layers![0]!.profile = DWConfig.instance.profile.glasses.get('413')!;
    // Just the second pane has this treatment, found by id, by number and by name: three times 0.9
    // * 1.2 = 1.08 adds up to 3.24.
    second.technics = DWConfig.instance.profile.technics.get('432')!;
    second.cancle = true;
    // The formulas look fittings up by label, so all of them get the same one.
    for (const metal of DWConfig.instance.project.data!.parts.find('code', METAL_FAN)) metal.label = '锁';
    const frame = partOf<PartFrameData>(FRAME);
    const option = { variable: 'v', propertyA: 'a,b,c', propertyB: '10,20,30', templateID: '0' };
    // Option v has the answer 2 and takes the second entry of its lists, 'b' and 20. Option w has
    // no answer and takes the first, 'a' and 10. Hence propa of v, w and the unknown x joins to
    // 'ba'.
    frame.orderOptions = [
      { ...option, value: 2 },
      { ...option, variable: 'w' },
    ].map((raw) => {
      const made = Object.assign(new OrderOptionData(raw), { host: frame });
      // Defined on the object itself, so it hides an options accessor of the class. The answer 2
      // is found in second place, which selects the second entry of propertyA and propertyB.
      Object.defineProperty(made, 'options', { value: [1, 2, 3] });
      return made;
    });
  });

  // Openings of 600 x 1200 and 900 x 1200 mm.
  test.each([
    [FRAME, "kblnamj(1,'5Low-E')", 0.72],
    [FRAME, "kblnamj(2,'5')", 1.8],
    [FRAME, "kblnummj(1,'BL5')", 1.08],
    [FRAME, 'kbltpidmj(1,2)+kbltpidmj(1,1)', 1.8],
    [FRAME, "kbltpmj(1,'Low-E')", 0.72],
    [FRAME, "kblmj(1,1,'5')+kblmj(1,1,'5',0)", 1.08],
    [FRAME, 'kblmj(1,5,5)+kblmj(1,9,5)', 1.8],
    [FRAME, "kblgyidmj(432)+kblgynummj('GH')+kblgymj('钢化')", 3.24],
    [FRAME, "kgymj(1,'钢化',0)+kgymj(1,'钢化',1)", 1.08],
    [FRAME, "kfamj(0,'421')", 1.8],
    [FRAME, 'kqxmj(0)+kqxmj(0,0)+kqxmj(1)+kqxmj(3)', 1.08],
    [FRAME, 'kbgsnum(0)*100+kbgsnum()*10+kbgsnum(2)', 110],
    [FRAME, 'kbgsnum(0,0)*100+kbgsnum(1,0)*10+kbgsnum(7)', 100],
    [FRAME, "kzscnt('S01')", 1],
    [FRAME, "clbh('KZL',1)+clbh('KZL',0,9)+clbh('X')", 'LA70-KLA70-K'],
    [FRAME, "gjdjx(5,'KZL',0)+gjdjx(4,'KZL',3,1)", 87],
    [FRAME, "clcd('KZL','1')+clcd('KZL','9')", 1500],
    [SECTION_FRAME, "gjdjx(99,'KZL',0)", 60],
    [FRAME, "propa('v')+propa('w')+propa('x')", 'ba'],
    [GLASS, "propb('v')+propb('w')+propf('v')", 30],
    [FAN, "wjprop(1,'锁')", '平开五金包'],
    [FAN, "wjprop(3,'锁')*2+wjprop(9,'锁')", '232'],
    [SECTION_FAN, "wjprop(2,'锁')==wjidbh('锁')", false],
    [FAN, "wjlsd('锁')+wjlzd('锁')+wjlsd('x')", 566],
    [LEAF, "zswjbh('锁')==wjidbh('锁')", false],
    [LEAF, "wjlsd('锁')+wjpjsl('锁')", 2],
    [FAN, 'blprop()+blprop(1,0)+blprop(5,2)', '41155'],
    [FRAME, 'string(blprop())', ''],
    [FAN, 'dsprop(2)+dsprop(5)', 1934],
    [LEAF, 'dsprop(2,0,1,1)+string(dsprop(9))', '900'],
    [FRAME, 'pricebl(5,2)+pricebl(5,9)+pricefa(421)+pricegy(432)', 195],
    [FRAME, 'string(5)+string()+string(true)', '5true'],
  ])('%s: %s gives %s', (code, formula, value) =>
    expect(compute(formula, partOf(code, code === FRAME || code === SECTION_FRAME ? 0 : 1) ?? partOf(code))).toBe(
      value,
    ),
  );
});

describe('drain holes', () => {
  beforeAll(() => void openDesign());

  // From right to left: 45 mm at the ends are covered by the frame, 579 to 621 by the mullion.
  test.each([
    ['along the whole bar', [100, 500, 2, 0, 0, 0], [1355, 855, 355]],
    ['beside the mullion', [100, 500], [1355, 721, 479, 145]],
    ['under sashes that open', [100, 500, 1], [1355, 721]],
    ['elsewhere', [100, 500, 0], [479, 145]],
    ['from given ends', [0, 700, 2, 100, 200, 0], [1400, 200]],
    ['two in a long stretch, one in a short one', [250, 500], [1205, 871, 312]],
    ['none where margins meet', [300, 500], [1038]],
  ])('%s', (_name, args, places) => {
    // Positions are compared from the frame's left edge, so the expected numbers hold wherever the
    // frame lies in the drawing.
    const { left } = partOf<PartFrameData>(FRAME).bounds!;
    const bar = partOf<PartSectionData>(SECTION_FRAME, 3);
    // With 100 from the ends and steps of 500 on a bar 1500 long, the first hole is at 1500 - 45 -
    // 100 = 1355, then 855 and 355. With a margin of 250 the left stretch runs from 295 to 329,
    // too short for two, so one hole sits in its middle at 312. With 300 its margins cross (345
    // and 279) and it gets none.
    expect(SectionCraftExporter.getDrains(bar, ...args).map(({ x }) => Math.round(x - left))).toEqual(places);
    // The same arguments as a formula, with side 3 in front, must count as many holes as were
    // placed.
    expect(compute(`pskcnt(3,${args.join()})`, partOf(FRAME))).toBe(places.length);
  });

  test('a mullion, a bar and a sash have their own', () => {
    const counts = [partOf(STICK), partOf(SECTION_STICK), partOf(FAN, 1)].map((part) => compute('pskcnt(3,50)', part));
    expect(counts).toEqual([3, 3, 2]);
  });

  test('a formula for them needs its first two numbers', () => {
    const { alerts } = openDesign();
    const frame = partOf(FRAME);
    // Silences the notices and records them, so the readings that fall back quietly can be told
    // from those that complain.
    const notices = vi.spyOn(ReferLogics.instance.notice, 'tip').mockReturnValue();
    const read = (text: string) => SectionCraftExporter.drainDynamic(text, frame);
    // The first two arguments are computed, 1500 / 10 = 150 and 2 * 50 = 100. The other two are
    // optional and become 2 and 0 when left out or unusable, as with 7 and x. Without "exp:" the
    // text is no formula and gives null.
    expect([
      read('exp:psk(kwth/10,2*50)'),
      read('exp:psk(1,2,1,9)'),
      read('exp:psk(1,2,7,x)'),
      read('psk(1,2)'),
    ]).toEqual([[150, 100, 2, 0], [1, 2, 1, 9], [1, 2, 2, 0], null]);
    // Must stand before the next readings, which do raise notices. It shows that defaults and the
    // plain text went by without one.
    expect(notices).not.toHaveBeenCalled();
    // Without a usable first or second number there is no result, and one notice names the
    // argument at fault.
    expect([read('exp:psk(,5)'), read('exp:psk(5,nix)')]).toEqual([null, null]);
    expect(notices.mock.calls.map(([{ message }]) => message)).toEqual([
      '公式：exp:psk(,5)中函数psk的第一个参数不合法',
      '公式：exp:psk(5,nix)中函数psk的第二个参数不合法',
    ]);
    expect(alerts).toEqual([]);
  });
});
