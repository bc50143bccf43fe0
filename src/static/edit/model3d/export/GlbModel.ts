import type {
  BufferAttribute,
  ClampToEdgeWrapping,
  Color,
  DoubleSide,
  InterleavedBufferAttribute,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  Texture,
} from 'three';
import type { D3MetalData } from '@edit/catalog/materials/D3MetalData';
import { product } from '@edit/geometry/space/transforms';
import { GlbWriter } from '@shared/plans/GlbWriter';
import type { D3MatData } from '../D3MatData';
import { D3Util } from '../geometry/D3Util';
import type { D3ExportBucket } from './D3ExportBucket';
import { D3ExportGeometry } from './D3ExportGeometry';
import type { D3ExportLeafSet, D3ExportMetalSet, D3ExportProjectSet } from './D3ExportProjectSet';
import { Slices } from './Slices';

/** What viewers of published models know the groups by, with the words of messages about them. */
const GROUPS = {
  GFR_: '外框',
  GHT_: '横梃',
  GST_: '竖梃',
  GWS_: '窗沿',
  GTR_: '转换框',
  GBR_: '固定单扇',
  GFA_: '活动单扇',
  GCR_: '转角料',
  GWA_: '墙体',
} as const;
type Prefix = keyof typeof GROUPS;

/** Vertices that short indices reach. */
const MOST_VERTICES = 65_535;
const NORMAL_SCALE = 0.25;
// The renderer's own constants, which come with all of its code.
const CLAMPED: typeof ClampToEdgeWrapping = 1001;
const BOTH_SIDES: typeof DoubleSide = 2;

/** Joins the triangles of a design by group and surface, as the file of a published model has them. */
export class GlbModel {
  /** Surfaces in use, by name. */
  readonly materials = new Map<string, D3MatData>();
  /** Hardware in use, by id. */
  readonly metals = new Map<string, D3MetalData>();
  /** Pictures that only the hardware's models hold, with the names of their files beside this one. */
  readonly pictures = new Map<CanvasImageSource, string>();
  /** Corners of all triangles. */
  numIndex = 0;
  /** Kinds of parts that were too large and left out. */
  readonly refused: string[] = [];
  private readonly writer = new GlbWriter();
  private readonly surfaces = new Map<string, number>();

  private constructor(
    private readonly light: boolean,
    private readonly normal: string,
  ) {}

  /** @param light whether the surfaces react to light @param normal file name of the grain that they share */
  static async create(project: D3ExportProjectSet, light: boolean, normal: string): Promise<GlbModel> {
    const model = new GlbModel(light, normal);
    const slices = new Slices();
    for (const { leafs, main, sill, stickHT, stickST } of project.frames) {
      model.add('GFR_', main);
      model.add('GHT_', stickHT);
      model.add('GST_', stickST);
      model.add('GWS_', sill);
      for (const leaf of leafs) {
        await slices.next();
        model.addLeaf(leaf);
      }
    }
    for (const { main } of project.corners) model.add('GCR_', main);
    for (const { main } of [...project.rigupWalls, ...project.walls, ...project.balconyWalls]) model.add('GWA_', main);
    return model;
  }

  private addLeaf({ fanActives, fanBrights, transfers }: D3ExportLeafSet): void {
    for (const transfer of transfers) this.add('GTR_', transfer);
    for (const fan of fanBrights) {
      this.add('GBR_', fan.main);
      for (const metal of fan.metals) this.addMetal(metal);
    }
    for (const fan of fanActives) {
      this.add('GFA_', fan.main, fan.parts);
      for (const metal of fan.metals) {
        this.addMetal(metal);
        fan.parts.push(...metal.names);
      }
    }
  }

  /** @param facing the side to show first, as a turn about the upright axis */
  write(facing = 0): Uint8Array {
    return this.writer.write('d3Project', { facing });
  }

  /** @param names takes those of the new meshes */
  private add(prefix: Prefix, bucket: D3ExportBucket, names: string[] = []): void {
    // Also the pictures of what is then refused are sent.
    for (const [name, material] of Object.entries(bucket.material)) this.materials.set(name, material);
    for (const [name, group] of Object.entries(bucket.geom)) {
      const geometry = join(group);
      const count = geometry.vertices.length / 3;
      if (!count) continue;
      if (count > MOST_VERTICES) {
        this.refused.push(GROUPS[prefix]);
        return;
      }
      this.numIndex += geometry.ids.length;
      const mesh = D3Util.generate(prefix);
      names.push(mesh);
      const lists = this.light ? geometry : { ...geometry, normals: [] };
      this.writer.addMesh(mesh, lists, this.surfaceOf(bucket.material[name]!));
    }
  }

  private surfaceOf({ diffuse, diffuseImage, name, standardMat }: D3MatData): number {
    const known = this.surfaces.get(name);
    if (known !== undefined) return known;
    const { light } = this;
    const values = {
      name,
      map: diffuseImage?.websrc,
      normalMap: light && standardMat?.normalMap ? this.normal : null,
      normalScale: NORMAL_SCALE,
      isRepeated: diffuse?.wrapS !== CLAMPED,
      isUnlit: !light,
      isTransparent: standardMat?.transparent,
      opacity: standardMat?.opacity,
      roughness: standardMat?.roughness,
      metalness: standardMat?.metalness,
    };
    const surface = this.writer.addMaterial(values);
    this.surfaces.set(name, surface);
    return surface;
  }

  /** Hardware keeps the surfaces of its own model. */
  private addMetal({ data, matrix, names }: D3ExportMetalSet): void {
    this.metals.set(data.id, data);
    data.meshs.forEach((mesh, i) => {
      mesh.updateMatrix();
      const place = product(matrix.elements, mesh.matrix.elements);
      const [material] = [mesh.material].flat() as MeshStandardMaterial[];
      this.writer.addMesh(names[i]!, readMesh(mesh), this.metalSurface(data.id, material!), place);
    });
  }

  private metalSurface(id: string, material: MeshStandardMaterial): number {
    const key = `${id} ${material.uuid}`;
    const known = this.surfaces.get(key);
    if (known !== undefined) return known;
    // One without light lacks what only light shows.
    const { color, emissive, emissiveIntensity, map, normalScale }: Partial<MeshStandardMaterial> = material;
    const surface = this.writer.addMaterial({
      name: material.name,
      map: this.addressOf(map),
      normalMap: this.addressOf(material.normalMap),
      normalScale: normalScale?.x,
      finishMap: this.addressOf(material.roughnessMap),
      shadeMap: this.addressOf(material.aoMap),
      glowMap: this.addressOf(material.emissiveMap),
      glow: emissive && channels(emissive, emissiveIntensity),
      colour: color && channels(color),
      opacity: material.opacity,
      isTransparent: material.transparent,
      cutOut: material.alphaTest,
      isTwoSided: material.side === BOTH_SIDES,
      isUnlit: (material as object as MeshBasicMaterial).isMeshBasicMaterial,
      isRepeated: map?.wrapS !== CLAMPED,
      roughness: material.roughness,
      metalness: material.metalness,
    });
    this.surfaces.set(key, surface);
    return surface;
  }

  /** Where others can load a picture from. One from inside the hardware's model gets a file beside this one. */
  private addressOf(map: Texture | null | undefined): string | undefined {
    const image = map?.image as (CanvasImageSource & { readonly src?: string }) | null | undefined;
    if (!image) return undefined;
    if (image.src && /^https?:/.test(image.src)) return image.src;
    const { mimeType } = map!.userData as { mimeType?: string };
    if (!this.pictures.has(image))
      this.pictures.set(image, D3Util.generate('IME_') + (mimeType === 'image/jpeg' ? '.jpg' : '.png'));
    return this.pictures.get(image);
  }
}

const channels = ({ b, g, r }: Color, intensity = 1): [number, number, number] => [
  Math.min(r * intensity, 1),
  Math.min(g * intensity, 1),
  Math.min(b * intensity, 1),
];

function join(group: readonly D3ExportGeometry[]): D3ExportGeometry {
  if (group.length === 1) return group[0]!;
  const whole = new D3ExportGeometry();
  for (const { ids, normals, uvs, vertices } of group) {
    const first = whole.vertices.length / 3;
    // Spreading lists of this length would exhaust the stack.
    for (const value of vertices) whole.vertices.push(value);
    for (const value of normals) whole.normals.push(value);
    for (const value of uvs) whole.uvs.push(value);
    for (const id of ids) whole.ids.push(first + id);
  }
  return whole;
}

function readMesh({ geometry }: Mesh): D3ExportGeometry {
  const { normal, position, uv } = geometry.attributes;
  const lists = new D3ExportGeometry();
  lists.vertices = read(position!, 3);
  if (normal) lists.normals = read(normal, 3);
  if (uv) lists.uvs = read(uv, 2);
  const { index } = geometry;
  lists.ids = Array.from({ length: index?.count ?? position!.count }, (_, i) => (index ? index.getX(i) : i));
  return lists;
}

function read(attribute: BufferAttribute | InterleavedBufferAttribute, size: number): number[] {
  const values: number[] = [];
  for (let i = 0; i < attribute.count; i++) for (let k = 0; k < size; k++) values.push(attribute.getComponent(i, k));
  return values;
}
