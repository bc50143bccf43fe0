/*
 * Builds the demo store in memory and checks the files of its published models against each other:
 * geometry, textures and movements. A record holds paths, and the bodies behind them come from the
 * shared map of files. The store is built while the module loads and not in a hook, because the
 * list of models is needed to create the tests.
 */
import { unzipSync } from 'fflate';
import { Box3, type Mesh, Vector3 } from 'three';
import { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';
import { describe, expect, test } from 'vitest';
import { buildDemoStore } from '../../backend/demo/DemoStore';

const { files, publishedModels } = buildDemoStore();
const bodyOf = (path: unknown): Uint8Array => files.get(String(path))!.body;

interface Glb {
  images: { uri: string }[];
}

async function readModel(path: string) {
  const body = bodyOf(path);
  const glb = path.endsWith('.zip') ? unzipSync(body)['obj.glb']! : body;
  // A GLB starts with a head of 12 bytes, followed by the length of the JSON chunk, its type, and
  // from byte 20 the JSON itself. The body may be a view into a larger buffer, hence byteOffset.
  const length = new DataView(glb.buffer, glb.byteOffset).getUint32(12, true);
  const document = JSON.parse(Buffer.from(glb.subarray(20, 20 + length)).toString()) as Glb;
  const loader = new GLTFLoader();
  // Textures are not decoded here. This plugin answers each texture with a made-up dependency, and
  // the next one resolves that to null; without it the parser would reject the unknown type.
  loader.register((parser) => ({ name: 'blank', loadTexture: () => parser.getDependency('blank', 0) }) as never);
  loader.register(() => ({ name: 'none', getDependency: () => Promise.resolve(null) }) as never);
  // The copy gives a buffer that holds exactly this model and nothing around it.
  const { scene } = await loader.parseAsync(Uint8Array.from(glb).buffer, '');
  return { document, scene };
}

test('models come packed and plain, and show every mode of movement', () => {
  expect(new Set(publishedModels.map(({ model }) => String(model).slice(-4)))).toEqual(new Set(['.zip', '.glb']));
  const modes = publishedModels.flatMap(({ animation }) => {
    const { leafs } = JSON.parse(Buffer.from(bodyOf(animation)).toString()) as {
      leafs: { fans: { openMode: number; animation: { rotate?: object }[] }[] }[];
    };
    return leafs.flatMap(({ fans }) => fans.map(({ openMode }) => openMode));
  });
  // The list is exact in both directions: a mode added to the demo data has to be added here too.
  expect([...new Set(modes)].sort((a, b) => a - b)).toEqual([101, 102, 103, 201, 202, 203, 206, 213, 666]);
});

describe.each(publishedModels.map(({ animation, model, model_name }) => [model_name, model, animation]))(
  '%s',
  (_name, path, animation) => {
    test('has whole surfaces that face outward, and its textures beside it', async () => {
      const { document, scene } = await readModel(String(path));
      // Image names are relative to the model, so everything after the last slash is cut off
      // before they are joined on.
      const folder = String(path).replace(/[^/]*$/, '');
      for (const { uri } of document.images) expect(files.has(folder + uri)).toBe(true);

      const [a, b, c] = [new Vector3(), new Vector3(), new Vector3()];
      const facing = new Vector3();
      let wrong = 0;
      scene.traverse((node) => {
        if (!('geometry' in node)) return;
        const { attributes, index } = (node as Mesh).geometry;
        // Keeps the corner numbers within 16 bits.
        expect(attributes.position!.count).toBeLessThanOrEqual(65535);
        expect([...attributes.position!.array].every(Number.isFinite)).toBe(true);
        for (let i = 0; i < index!.count; i += 3) {
          const corners = [a, b, c].map((corner, k) =>
            corner.fromBufferAttribute(attributes.position!, index!.getX(i + k)),
          );
          const [from, to, other] = corners as [Vector3, Vector3, Vector3];
          // The cross product of two edges points to the side from which the corners run
          // counterclockwise: (0, 0, 0), (1, 0, 0), (0, 1, 0) give (0, 0, 1). It must not point
          // against the stored normal.
          const across = to.clone().sub(from).cross(other.clone().sub(from));
          facing.fromBufferAttribute(attributes.normal!, index!.getX(i));
          // Faults are counted and checked once at the end, which spares an expectation per
          // triangle. A triangle without area has a product of zero and passes.
          if (Math.abs(facing.length() - 1) > 1e-3 || across.dot(facing) < -1e-3) wrong++;
        }
      });
      expect(wrong).toBe(0);
      expect(Math.max(...new Box3().setFromObject(scene).getSize(new Vector3()).toArray())).toBeGreaterThan(500);
    });

    test('names a part for every movement', async () => {
      const { scene } = await readModel(String(path));
      const { leafs } = JSON.parse(Buffer.from(bodyOf(animation)).toString());
      // Movements find their part by name, so a name missing from the scene would be a movement
      // that nobody sees.
      for (const { fans } of leafs)
        for (const { content } of fans) expect(scene.getObjectByName(content)).toBeDefined();
    });
  },
);
