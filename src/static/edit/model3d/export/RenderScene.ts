import type { D3MatData } from '../D3MatData';
import { D3Util } from '../geometry/D3Util';
import { D3MatConst } from './D3MatConst';

/** A mesh of a rendering scene. */
export interface SceneUnit {
  readonly name: string;
  readonly geom: {
    /** x, y, z of each vertex. */
    readonly vertices: readonly number[];
    /** Three vertices a triangle. */
    readonly ids: readonly number[];
    /** u, v of each vertex. */
    readonly vrUvs: readonly number[];
  };
  /** Triangles of each material, in the order of the list. */
  readonly faceNumTriangles: readonly number[];
  readonly matList: readonly { readonly name: string }[];
}

/** Hardware comes with a scene file of its own. Its names come from a server. */
export interface SceneMetal {
  readonly m_path: string;
  readonly m_code: string;
}

const CRLF = '\r\n';
/** Materials by the first letters of their names. The grain that all share has none of its own. */
const TEMPLATES: Readonly<Record<string, 'profile' | 'technics' | 'glass'>> = {
  IPR: 'profile',
  IWS: 'profile',
  IWA: 'profile',
  IYA: 'technics',
  ITE: 'technics',
  IGA: 'technics',
  IGL: 'glass',
};

/** Groups of so many numbers as vectors. */
function vectors(values: readonly number[], size: number, digits: number, end = ''): string {
  const found: string[] = [];
  for (let i = 0; i + size <= values.length; i += size) {
    const texts = values.slice(i, i + size).map((value) => value.toFixed(digits));
    found.push(`Vector(${texts.join()}${end})`);
  }
  return found.join();
}

/** Whether a name stays inside the quotes and the folder that it is written into. */
const isPlain = (name: string): boolean => !/["\\\r\n]|\.\./.test(name);

const block = (...lines: readonly string[]): string => ['', ...lines, ''].join(CRLF);

export function createVRGeom(
  name: string,
  { ids, vertices, vrUvs }: SceneUnit['geom'],
  counts: readonly number[],
): string {
  const slots = counts.flatMap((count, slot) => Array.from({ length: Math.max(count, 1) }, () => slot));
  return block(
    `GeomStaticMesh ${name} {`,
    `vertices=ListVector(${vectors(vertices, 3, 2)});`,
    `faces=ListInt(${ids.join()});`,
    `map_channels=List(List(1, ListVector(${vectors(vrUvs, 2, 6, ',0')}), ListInt(${ids.join()})));`,
    `face_mtlIDs=ListInt(${slots.join()});`,
    '}',
  );
}

export function createVRMat(name: string, materials: SceneUnit['matList']): string {
  return block(
    `MtlMulti ${name}Mat {`,
    'mtls_list=List(',
    materials.map((material) => material.name).join(`,${CRLF}`),
    ');',
    `ids_list=ListInt(${materials.map((_material, slot) => slot).join()});`,
    'wrap_id=1;',
    '}',
  );
}

/** The whole scene as the text of its file: meshes, materials and the hardware that it includes. */
export function createVRScene(
  units: readonly SceneUnit[],
  materials: ReadonlyMap<string, Pick<D3MatData, 'colorDepth' | 'diffuseImage' | 'lucency' | 'reflect'>>,
  metals: readonly SceneMetal[],
): string {
  const meshes = units.map(
    ({ faceNumTriangles, geom, matList, name }) =>
      createVRGeom(name, geom, faceNumTriangles) + createVRMat(name, matList),
  );
  const surfaces = [...materials].map(([name, { colorDepth, diffuseImage, lucency, reflect }]) => {
    const kind = TEMPLATES[name.slice(0, 3)];
    if (!kind) return '';
    return D3Util.format(D3MatConst[kind], name, diffuseImage?.websrc ?? '', lucency, reflect, colorDepth);
  });
  const includes = metals
    .filter(({ m_code, m_path }) => isPlain(m_code) && isPlain(m_path))
    .map(({ m_code, m_path }) => `${CRLF}#include "../data/upload/${m_path}/vrscene/${m_code}.vrscene"${CRLF}`);
  return [...meshes, ...surfaces, ...includes].join('');
}
