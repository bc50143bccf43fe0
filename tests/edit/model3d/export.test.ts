import { expect, test } from 'vitest';
import { D3MetalData } from '@edit/catalog/materials/D3MetalData';
import { D3ExportBucket } from '@edit/model3d/export/D3ExportBucket';
import { D3ExportGeometry } from '@edit/model3d/export/D3ExportGeometry';
import {
  D3ExportFanBrightSet,
  D3ExportFrameSet,
  D3ExportLeafSet,
  D3ExportMetalSet,
  D3ExportProjectSet,
} from '@edit/model3d/export/D3ExportProjectSet';
import { D3Node } from '@edit/model3d/export/D3Node';
import { describeOpenings } from '@edit/model3d/export/describeOpenings';
import type { OpeningContent } from '@edit/model3d/geometry/OpeningUtil';

test('a bucket is empty until one of its geometries holds a triangle', () => {
  const bucket = new D3ExportBucket();
  const geometry = new D3ExportGeometry();
  bucket.geom.glass = [new D3ExportGeometry()];
  bucket.geom.frame = [geometry];
  expect(bucket.empty).toBe(true);
  geometry.ids.push(0, 1, 2);
  expect(bucket.empty).toBe(false);
});

test('a handle that opens its sashes in stages rocks where it is, not about the corner of the model', () => {
  const place = new D3Node({ x: 500, y: 20, z: 900, rotationX: 90 });
  const handle = new D3ExportMetalSet(new D3MetalData('15380', 'PG-1'), place.toGlobal);
  handle.handle = 'GME_1_PG-1';
  const [project, frame, leaf, fan] = [
    new D3ExportProjectSet(),
    new D3ExportFrameSet(),
    new D3ExportLeafSet(),
    new D3ExportFanBrightSet(),
  ];
  fan.metals.push(handle);
  leaf.fanBrights.push(fan);
  frame.leafs.push(leaf);
  project.frames.push(frame);
  const [{ fans }] = describeOpenings(project, new Map(), true).leafs as [{ fans: OpeningContent[] }];
  expect(fans.map(({ animation, content }) => [content, animation.length])).toEqual([['GME_1_PG', 6]]);
  const { axis, pivot } = fans[0]!.animation[0]!.rotate!;
  expect(pivot).toMatchObject({ x: 500, y: 20, z: 900 });
  expect(Math.abs(axis.y)).toBeCloseTo(1);
});
