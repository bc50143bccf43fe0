/*
 * Checks the way from a model's address to its dressed surfaces: finding the file, dropping a load
 * that a newer one has overtaken, swapping colour images and sorting textures into kinds of
 * surface. Network and file contents are replaced by stubs whose promises the tests settle in a
 * chosen order. Materials differ just in the address noted on their texture, which is what the
 * swapping goes by. The last test uses the real reader on a small 3DS file built byte by byte.
 */
import { Box3, MeshStandardMaterial, Object3D, Texture, Vector3 } from 'three';
import { afterEach, expect, test, vi } from 'vitest';
import { dressMaterial } from '@edit/model3d/surfaces/dressMaterial';
import { surfaceTypeOf } from '@edit/model3d/surfaces/SurfaceType';
import { previewBus } from '@edit/preview/PreviewEventBus';
import { FineLoader } from '@edit/preview/stage/FineLoader';
import { MaterialMaps } from '@edit/preview/stage/MaterialMaps';
import { ModelFile } from '@edit/preview/stage/ModelFile';

// Vitest moves this call above the imports, so three has to be imported inside the factory. The
// replacement is still a Group and can be added to a scene like the real one.
vi.mock('@edit/preview/stage/LoadingSprite', async () => {
  const { Group } = await import('three');
  return { LoadingSprite: class extends Group { update(): void {} } }; // prettier-ignore
});

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  document.body.replaceChildren();
});

test.each([
  ['comes late', (settle: (body?: Uint8Array) => void) => settle(new Uint8Array(1))],
  ['fails late', (settle: (body?: Uint8Array) => void) => settle()],
])('a former model that %s is not heard of any more', async (_what, end) => {
  const settle: ((body?: Uint8Array) => void)[] = [];
  vi.spyOn(ModelFile, 'open').mockImplementation(() => {
    // The promise's function runs at once, so settle[0] belongs to the first opened file and
    // settle[1] to the second. Calling an entry without bytes makes that download fail.
    const body = new Promise<Uint8Array>((resolve, reject) =>
      settle.push((bytes) => (bytes ? resolve(bytes) : reject(new Error('gone')))),
    );
    const link = Promise.resolve({ path: '/', name: 'model.zip', link: '', isZip: true });
    return { link, body, abort: () => {} } as unknown as ModelFile;
  });
  const loader = new FineLoader(() => {});
  // With the reading replaced, a single byte is enough to pass for a model.
  vi.spyOn(loader, 'readData').mockImplementation(async ([name]) =>
    Object.assign(new Object3D(), { name: String(name) }),
  );
  const shown: string[] = [];
  const first = loader.start('a.zip', () => shown.push('first'));
  const second = loader.start('b.zip', () => shown.push('second'));
  // The order is the point of the test: the second model is complete before the first one ends.
  // Awaiting the first afterwards also shows that its late failure neither rejects nor puts up an
  // alert.
  settle[1]!(new Uint8Array(1));
  await second;
  end(settle[0]!);
  await first;
  expect(shown).toEqual(['second']);
  expect(document.querySelector('[role=alert]')).toBeNull();
});

test.each([
  ['packed', 200, ['HEAD a.zip', 'GET a.zip'], true],
  ['plain', 404, ['HEAD a.zip', 'GET a.glb'], false],
])('a %s model is found, and not looked for twice', async (_what, status, calls, isZip) => {
  (window as any).happyDOM.setURL('https://a.example/');
  const asked: string[] = [];
  vi.stubGlobal('fetch', async (url: string, { method }: { method: string }) => {
    const { pathname, search } = new URL(url);
    asked.push(`${method} ${pathname.split('/').at(-1)}`);
    // Downloads carry a random `v` in the query, the question whether the file exists carries
    // none; both directions are checked by comparing the two booleans.
    expect(/^\?v=0\.\d+$/.test(search)).toBe(method === 'GET');
    return new Response('x', { status: method === 'HEAD' ? status : 200 });
  });
  // What was found is remembered beyond one ModelFile, so the two cases need different folders.
  // The ending in capitals shows that its case does not matter.
  const address = `https://a.example/${isZip}/a.GLB`;
  const file = ModelFile.open(address);
  expect([(await file.link).isZip, (await file.body).length]).toEqual([isZip, 1]);
  await ModelFile.open(address).body;
  // The second opening adds one more GET and no HEAD.
  expect(asked).toEqual([...calls, calls[1]]);
});

/** A material with a texture of the given name. */
function wearing(name: string): MeshStandardMaterial & { map: Texture } {
  const map = new Texture();
  map.userData.address = `https://a.example/m/${name}`;
  return new MeshStandardMaterial({ map }) as MeshStandardMaterial & { map: Texture };
}

test('a swap changes all colours of a model, or one side of a model with two', () => {
  const maps = new MaterialMaps(() => {});
  // Recording the calls in place of the real method shows which materials would change, without
  // loading an image.
  const changed = vi.spyOn(maps, 'resetMap').mockImplementation(() => {});
  const names = ['IPR_A_1.jpg', 'IPR_B_1.jpg', 'IPR_C_1.jpg', 'dif_1.jpg', 'IWA_1.jpg', 'IGL_1.png'];
  const materials = names.map(wearing);
  maps.initMap(materials);
  const swap = (sub: boolean): string[] => {
    changed.mockClear();
    maps.changeMap('new.jpg', sub);
    return changed.mock.calls.map(([material]) => names[materials.indexOf(material as never)]!);
  };
  // Without word of a second colour, even a swap for the sub side reaches all four coloured
  // surfaces; wall and glass keep theirs.
  expect(swap(true)).toEqual(names.slice(0, 4));
  previewBus.emit('colorMap', false);
  // After the event the sides are separate: A follows the main swap and B the sub swap, while C
  // and dif follow neither.
  expect([swap(false), swap(true)]).toEqual([['IPR_A_1.jpg'], ['IPR_B_1.jpg']]);
  expect(materials.every(({ alphaTest, transparent }) => transparent && alphaTest === 0.2)).toBe(true);
  expect(maps.isRoom).toBe(true);
  maps.free();
  expect(swap(false)).toEqual([]);
});

// The file name of the texture decides before the name of the part, so IGL on a GFR part is glass.
// Folder and query do not count: a handle inside a folder named IWA_x is no wall. With nothing to
// learn from the texture, the part's name decides.
test.each([
  ['https://a.example/m/IPR_A_0f.jpg?v=1', 'GFR_0f', 'profile'],
  ['IGL_0f.png', 'GFR_0f', 'glass'],
  ['/x/IWA_0f.jpg', '', 'wall'],
  ['/IWA_x/handle.png', 'GME_0f_ZS01', 'hardware'],
  ['', 'GFR_0f', 'profile'],
])('%s on %s shows %s', (texture, part, type) => expect(surfaceTypeOf(texture, part)).toBe(type));

test('walls are rough, whatever the page sets for its profiles', () => {
  const wall = wearing('IWA_1.jpg');
  dressMaterial(wall, 'wall');
  expect(wall).toMatchObject({ roughness: 0.96, metalness: 0.04 });
});

/** A part of a 3DS file: its kind and length, then its content. */
function chunk(kind: number, ...content: (Buffer | number[])[]): Buffer {
  const body = Buffer.concat(content.map((part) => Buffer.from(part as Buffer)));
  const head = Buffer.alloc(6);
  head.writeUInt16LE(kind, 0);
  // The length includes the six bytes of the head itself, so a chunk without content has length 6.
  // A reader uses it to jump to the next chunk.
  head.writeUInt32LE(6 + body.length, 2);
  return Buffer.concat([head, body]);
}
/**
 * Typed arrays use the byte order of the machine and 3DS files are little-endian, so these two
 * helpers rely on a little-endian machine.
 */
const words = (...values: number[]): Buffer => Buffer.from(Uint16Array.from(values).buffer);
const floats = (...values: number[]): Buffer => Buffer.from(Float32Array.from(values).buffer);

test('models of the older form can be read', async () => {
  // One triangle with the corners (0, 0, 0), (100, 0, 0) and (0, 0, 50). The last of the four
  // numbers in the face is its flags, not a corner.
  const mesh = chunk(
    0x4100,
    chunk(0x4110, words(3), floats(0, 0, 0, 100, 0, 0, 0, 0, 50)),
    chunk(0x4120, words(1), words(0, 1, 2, 0)),
  );
  // The object's name must end with a zero byte, as that is how the reader finds where the mesh
  // begins.
  const file = chunk(0x4d4d, chunk(0x3d3d, chunk(0x4000, Buffer.from('frame\0'), mesh)));
  const root = await new FineLoader(() => {}).load3ds(file);
  expect(root.children.map(({ name }) => name)).toEqual(['frame']);
  expect(new Box3().setFromObject(root).getSize(new Vector3()).toArray()).toEqual([100, 0, 50]);
});
