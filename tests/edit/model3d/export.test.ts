import { expect, test } from 'vitest';
import { D3ExportBucket } from '@edit/model3d/export/D3ExportBucket';
import { D3ExportGeometry } from '@edit/model3d/export/D3ExportGeometry';

test('a bucket is empty until one of its geometries holds a triangle', () => {
  const bucket = new D3ExportBucket();
  const geometry = new D3ExportGeometry();
  bucket.geom.glass = [new D3ExportGeometry()];
  bucket.geom.frame = [geometry];
  expect(bucket.empty).toBe(true);
  geometry.ids.push(0, 1, 2);
  expect(bucket.empty).toBe(false);
});
