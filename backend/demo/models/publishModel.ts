import { zipSync } from 'fflate';
import { createHash } from 'node:crypto';
import { GlbWriter } from '../../../src/shared/plans/GlbWriter';
import { PRODUCTS } from '../definitions/catalog';
import { COLOURS, SERIES_COLOURS } from '../definitions/materials';
import type { Design } from '../definitions/plans';
import type { DemoFiles } from '../derivation/DemoFiles';
import { colour, Painter } from '../painter/Painter';
import { meshTile, paintTile } from '../painter/textures';
import { STEEL } from './hardware';
import type { Coat } from './profiles';
import { type Special, WindowModel } from './WindowModel';
import { woodGrain } from './woodGrain';

/** Name of the texture's kind, by which viewers know what they see; steel has none. */
const TEXTURES: Readonly<Partial<Record<Coat, string>>> = {
  indoor: 'IPR_A_',
  outdoor: 'IPR_B_',
  seal: 'IPR_C_',
  glass: 'IGL_',
  screen: 'IYA_',
  mesh: 'IGA_',
  wall: 'IWA_',
};

const CLEAR: readonly Coat[] = ['glass', 'screen', 'mesh'];
const COATED = { roughness: 0.36, metalness: 0.36 };
const HANDLE_CODE = 'ZS01';

export interface Published {
  /** Path of the model's file. */
  readonly model: string;
  readonly animation: string;
}

export interface Publication {
  readonly design: Design;
  readonly special?: Special;
  /** A "zip" holds the model as "obj.glb"; a "glb" is the model itself. */
  readonly form?: 'zip' | 'glb';
}

/**
 * Puts a model into the store's files as the platform keeps published ones: the model, the movements of its sashes and
 * the textures, side by side in a folder.
 */
export function publishModel(files: DemoFiles, id: string, { design, form = 'zip', special }: Publication): Published {
  const folder = `published/${hash('folder', id)}`;
  const nameOf = (...parts: unknown[]): string => hash(id, ...parts);
  let model: WindowModel | undefined;
  const build = (): WindowModel => (model ??= new WindowModel(design, special));

  const images = texturesOf(design);
  const imageNames = new Map<Coat, string>();
  for (const [coat, draw] of images) {
    const name = `${TEXTURES[coat]}${nameOf(coat)}`;
    imageNames.set(coat, `${name}.png`);
    files.picture(`${folder}/${name}`, draw);
  }

  const write = (): Uint8Array => writeGlb(build(), imageNames, nameOf);
  return {
    model:
      form === 'glb'
        ? files.add(`${folder}/model.glb`, 'model/gltf-binary', write)
        : files.add(`${folder}/model.zip`, 'application/zip', () =>
            zipSync({ 'obj.glb': write() }, { level: 9, mtime: '2027-01-01' }),
          ),
    // Not as JSON: the store's drawings are, and are all read at the start.
    animation: files.add(`${folder}/model.animation`, 'text/plain; charset=utf-8', () =>
      Buffer.from(JSON.stringify(animationOf(build(), nameOf))),
    ),
  };
}

type Namer = (...parts: unknown[]) => string;

function writeGlb({ groups }: WindowModel, images: ReadonlyMap<Coat, string>, nameOf: Namer): Uint8Array {
  const writer = new GlbWriter();
  const materials = new Map<Coat, number>();
  const materialOf = (coat: Coat): number => {
    if (!materials.has(coat)) {
      const image = images.get(coat);
      const values = image ? { ...COATED, map: image, isTransparent: CLEAR.includes(coat) } : STEEL;
      materials.set(coat, writer.addMaterial({ name: coat, ...values }));
    }
    return materials.get(coat)!;
  };
  groups.forEach((group, i) => {
    for (const [coat, geometry] of group.coats)
      writer.addMesh(meshName(group.prefix, nameOf(i, coat)), geometry, materialOf(coat));
  });
  return writer.write('d3Project');
}

const meshName = (prefix: string, name: string): string => prefix + name + (prefix === 'GME_' ? `_${HANDLE_CODE}` : '');

/** For every mesh of a sash, how it moves. */
function animationOf({ groups, sashes }: WindowModel, nameOf: Namer): object {
  const fans = groups.flatMap(({ coats, prefix, sash }, i) => {
    if (sash === undefined) return [];
    const { mode, steps } = sashes[sash]!;
    return [...coats.keys()].map((coat) => ({
      content: meshName(prefix, nameOf(i, coat)),
      openMode: mode,
      animation: steps.map(({ offset, rotate, ...times }) => ({
        ...times,
        ...(rotate && { rotate: { ...rotate, pivot: point(rotate.pivot), axis: point(rotate.axis) } }),
        offset: point(offset),
      })),
    }));
  });
  return { leafs: fans.length ? [{ fans }] : [] };
}

const point = ([x, y, z]: readonly [number, number, number]): object => ({ x, y, z });

function texturesOf({ colours, product }: Design): Map<Coat, () => Uint8Array> {
  const { sys_id } = PRODUCTS.find(({ id }) => id === product)!;
  const [indoor, outdoor] = SERIES_COLOURS[sys_id]!;
  const [inside, outside] = colours ?? [indoor[0]!, outdoor[0] ?? indoor[0]!];
  const coat = (id: string) => (): Uint8Array => {
    const [light, dark] = COLOURS.find((colour) => colour.id === id)!.look as readonly [string, string?];
    return dark ? woodGrain(light, dark) : paintTile(light);
  };
  return new Map<Coat, () => Uint8Array>([
    ['indoor', coat(inside)],
    ['outdoor', coat(outside)],
    ['seal', () => paintTile('#1c1f22')],
    ['glass', () => paintTile('#bcd8e4')],
    ['screen', veil],
    ['mesh', () => meshTile(false)],
  ]);
}

/** The wires of a screen are too fine to be seen one by one. */
function veil(): Uint8Array {
  const painter = new Painter(8, 8);
  painter.cover(colour('#59626b', 0.36));
  return painter.png();
}

/** 32 digits that stay the same between starts. */
const hash = (...parts: unknown[]): string => createHash('md5').update(parts.join(' ')).digest('hex');
