import { createVRGeom, createVRMat, createVRScene } from '@edit/model3d/export/RenderScene';
import { expect, test } from 'vitest';

const lines = (text: string): string[] => text.split('\r\n');

test('a mesh: every triangle has its material, also a material without any', () => {
  const geom = { vertices: [0, 0, 0, 10, 0, 0, 0, 2.345, 0], ids: [0, 1, 2], vrUvs: [0, 0, 1, 0, 0, 0.5] };
  expect(lines(createVRGeom('G1', geom, [1, 0]))).toEqual([
    '',
    'GeomStaticMesh G1 {',
    'vertices=ListVector(Vector(0.00,0.00,0.00),Vector(10.00,0.00,0.00),Vector(0.00,2.35,0.00));',
    'faces=ListInt(0,1,2);',
    'map_channels=List(List(1, ListVector(Vector(0.000000,0.000000,0),Vector(1.000000,0.000000,0),Vector(0.000000,0.500000,0)), ListInt(0,1,2)));',
    'face_mtlIDs=ListInt(0,1);',
    '}',
    '',
  ]);
  expect(lines(createVRMat('G1', [{ name: 'A' }, { name: 'B' }]))).toEqual([
    '',
    'MtlMulti G1Mat {',
    'mtls_list=List(',
    'A,',
    'B',
    ');',
    'ids_list=ListInt(0,1);',
    'wrap_id=1;',
    '}',
    '',
  ]);
});

test('a scene: materials by their names, and hardware by reference', () => {
  const surface = { colorDepth: 0.3, lucency: 0.9, reflect: 0.2, diffuseImage: null };
  const text = createVRScene(
    [],
    new Map([
      ['IPR_A_1', surface],
      ['IGL_2', surface],
      ['INO_3', surface],
    ]),
    [
      { m_path: '../..', m_code: 'ZS0' },
      { m_path: 'metal', m_code: 'ZS1' },
    ],
  );
  expect(text).toContain('MtlSingleBRDF IPR_A_1 {');
  expect(text).toContain('reflect=AColor(0.2, 0.2, 0.2, 1);');
  expect(text).toContain('refract=AColor(0.9, 0.9, 0.9, 1);');
  expect(text).not.toMatch(/INO_3|ZS0/);
  expect(text.endsWith('\r\n#include "../data/upload/metal/vrscene/ZS1.vrscene"\r\n')).toBe(true);
});
