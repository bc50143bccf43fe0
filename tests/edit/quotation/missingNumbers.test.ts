import { ProfileSectionData } from '@edit/catalog/resources/ProfileSectionData';
import { PartCode } from '@edit/document/codes/PartCode';
import { PartFanData } from '@edit/document/parts/PartFanData';
import type { PartFrameData } from '@edit/document/parts/PartFrameData';
import type { JsonMap } from '@edit/framework/records/VO';
import { expectSameReopened } from '@tests/fixtures/walk/expectSameReopened';
import { expect, test } from 'vitest';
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
