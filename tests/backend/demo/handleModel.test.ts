/*
 * Reads the generated handle with the glTF loader of three.js, then checks the names and order of
 * its parts and that its box measures 30 x 40 x 150.
 */
import { Box3, Vector3 } from 'three';
import { GLTFLoader } from 'three/examples/jsm/loaders/GLTFLoader.js';
import { expect, test } from 'vitest';
import { handleModel } from '../../../backend/demo/painter/handleModel';

test('the 3D viewer can read the handle and finds the lever that turns', async () => {
  const { scene } = await new GLTFLoader().parseAsync(new Uint8Array(handleModel()).buffer, '');
  expect(scene.children.map(({ name }) => name)).toEqual(['plate', 'hand_lever']);
  expect(new Box3().setFromObject(scene).getSize(new Vector3()).toArray()).toEqual([30, 40, 150]);
});
