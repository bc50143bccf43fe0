import { expect, test } from 'vitest';
import { ProfileSectionData } from '@edit/catalog/materials/ProfileSectionData';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { PartFanData } from '@edit/document/leaves/PartFanData';
import type { JsonMap } from '@edit/framework/records/VO';
import { ProjectVaildateSapwoodCommand } from '@edit/quotation/check/ProjectVaildateSapwoodCommand';
import { ProjectExportPriceCommand } from '@edit/quotation/price/ProjectExportPriceCommand';
import { ProjectCalculateCommand } from '@edit/quotation/ProjectCalculateCommand';
import { openPlan } from '@tests/fixtures/plans';
import { expectSameReopened } from '@tests/fixtures/walk/expectSameReopened';
import { addFormulas } from './addFormulas';
import { openDesign, partOf } from './demoWindow';

test('a window is made the same when its file does not say where its only sash hangs', () => {
  const { plan } = openDesign();
  expectSameReopened(plan, (file) => {
    for (const part of file.parts as JsonMap[]) {
      delete part.track;
      delete part.split;
    }
  });
});

test.each(['areas', 'edges', 'vertexes', 'parts'])(
  'a plan of two frames that has lost one of its %s has a price',
  (list) => {
    const { plan } = openDesign({
      product: '1101',
      post: '90°转角',
      frames: [
        { width: 1500, height: 1200, opening: '固定亮' },
        { scheme: '半圆框', width: 1600, height: 800, opening: '异形固定亮' },
      ],
    });
    const file = JSON.parse(plan.toJSON()) as Record<string, JsonMap[]>;
    file[list]!.forEach((_entry, i) => {
      const opened = openPlan({ ...file, [list]: file[list]!.toSpliced(i, 1) });
      new ProjectVaildateSapwoodCommand(opened).execute();
      new ProjectCalculateCommand(opened).execute();
      addFormulas(opened);
      new ProjectExportPriceCommand(opened).execute();
      expect(opened.price!.amount).toBeGreaterThan(0);
    });
  },
);

test.each([
  ['a bar without a weight weighs nothing', () => new ProfileSectionData({}).kgpm, 0],
  ['a sash without a kind is a fixed light', () => new PartFanData({}).type, 0],
  [
    'a frame whose depth was lost is as deep as its bars',
    () => {
      openDesign();
      const frame = partOf<PartFrameData>(PartCode.FRAME);
      const depth = frame.thickness;
      frame.setProperty('thickness', null);
      return frame.thickness - depth;
    },
    0,
  ],
])('%s', (_case, read, expected) => expect(read()).toBe(expected));
