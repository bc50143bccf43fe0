import { expect, test } from 'vitest';
import { PackData } from '@edit/catalog/business/PackData';
import { PartCode } from '@edit/codes/PartCode';
import type { PartMetalFanData } from '@edit/document/hardware/PartMetalFanData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import type { JsonMap } from '@edit/framework/records/VO';
import { SectionCraftExporter } from '@edit/quotation/formula/SectionCraftExporter';
import { ProjectExportPackageCommand } from '@edit/spare/quotation/ProjectExportPackageCommand';
import { PLANS } from '../../../backend/demo/definitions/plans';
import { openDesign, partOf } from './demoWindow';

const { FRAME, METAL_FAN, SECTION_FAN, SECTION_FRAME, SECTION_STICK } = PartCode;

function machine(bar: PartSectionData, ...crafts: JsonMap[]): JsonMap {
  bar.temSection!.parse({ crafts }, false);
  const record: JsonMap = {};
  SectionCraftExporter.export(bar, record);
  return record;
}

test('machining of a frame bar: holes, slots and where the mullion ends on it', () => {
  openDesign();
  const values = { process_temp: 'D8', offset_x: '12.345', offset_y: 'exp:10/4', process_position: 'exp:jgfx' };
  const record = machine(
    partOf(SECTION_FRAME, 1),
    { ...values, type: 3, process_position: 'A' },
    { ...values, type: 6, process_position: 'A' },
    { ...values, type: 2 },
    { ...values, type: 8 },
  );
  expect(record).toMatchObject({
    drills: [
      { type: 3, code: 'D8', offsetX: 12.3, offsetY: 2.5, machiningSurface: 'A' },
      { type: 2, lapSection: 'LA70-T', lapSectionRotate: 1, machiningSurface: 'B' },
    ],
    chalks: [{ type: 6, code: 'D8' }],
    tenons: [],
  });
});

test('a mullion has one tenon, with the profiles that it ends on', () => {
  openDesign();
  const tenon = { type: 4, process_temp: 'M1', is_reverse: '1', process_position: 'A' };
  const record = machine(partOf(SECTION_STICK), tenon, { ...tenon, process_temp: 'M2' });
  expect(record).toMatchObject({ isTenon: true, tenon: { module: 'M1', lapSection: 'LA70-K' } });
});

test('hardware of a sash is machined on the face that it is mounted on', () => {
  openDesign();
  const handle = partOf<PartMetalFanData>(METAL_FAN);
  handle.profile!.setProperty('discernCode', 'ZS1');
  const craft = { type: 7, process_temp: 'exp:wjkm', offset_x: 'exp:wjx', process_position: 'exp:jgfx' };
  expect(machine(partOf(SECTION_FAN), craft)).toMatchObject({
    isChalk: true,
    chalkMetalIDs: '601',
    chalkOffsetBottoms: '566',
    chalks: [{ category: 3, code: 'ZS1', machiningSurface: handle.orient === 1 ? 'C' : 'A' }],
  });
});

test('packages are numbered over the plan and in their group', () => {
  const { plan, presenter } = openDesign();
  const { bom } = partOf(FRAME);
  const pack = (): { packaging: JsonMap[]; frames: JsonMap[] } => {
    presenter.execute(new ProjectExportPackageCommand(plan));
    return plan.packa as unknown as { packaging: JsonMap[]; frames: JsonMap[] };
  };
  expect(pack()).toMatchObject({ packaging: [], frames: [{ bale: 'K1', formula: '护角-4*cnt' }] });
  Object.assign(bom!.packSettings, { frame: true, stick: true, fanGlass: true, glassActive: true, glassBright: true });
  bom!.packs = [new PackData({ name: '箱', formula: '1+1' })];
  const { frames, packaging } = pack();
  expect(packaging.map(({ bale, detail, height, length, width }) => [bale, detail, length ?? [width, height]])).toEqual(
    [
      ['K1', '5-框-1-1', [1500, 1200]],
      ['T1', '5-梃-1-1', 1116],
      ['H1', '5-玻扇-1-1', [758, 1034]],
      ['G1', '5-固玻-1-1', [530, 1106]],
      ['H1', '5-扇玻-1-1', [758, 1034]],
    ],
  );
  expect(frames).toMatchObject([{ formula: '箱-1+1', value: '1+1-2', detail: '箱-2' }]);
});

test('a corner post is packed by the rules for its material', () => {
  const { plan, presenter } = openDesign(PLANS.find(({ id }) => id === '5009')!.design);
  presenter.execute(new ProjectExportPackageCommand(plan));
  const { frames } = plan.packa as unknown as { frames: JsonMap[] };
  expect(frames.find(({ bale }) => bale === 'Z1')).toMatchObject({ detail: '珍珠棉-1' });
});
