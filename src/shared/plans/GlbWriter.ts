import type { D3ExportGeometry } from '@edit/model3d/export/D3ExportGeometry';

const FLOAT = 5126;
const SHORT = 5123;
const LONG = 5125;
const GLTF = 0x46546c67;
const JSON_CHUNK = 0x4e4f534a;
const BINARY_CHUNK = 0x004e4942;

type Colour = readonly [red: number, green: number, blue: number];

export interface GlbMaterial {
  readonly name: string;
  /** File names of its pictures; they lie beside the model. */
  readonly map?: string | null;
  readonly normalMap?: string | null;
  /** How strong the normal map is. */
  readonly normalScale?: number;
  /** Roughness in its green, metalness in its blue. */
  readonly finishMap?: string | null;
  /** How much light reaches each place. */
  readonly shadeMap?: string | null;
  readonly glowMap?: string | null;
  readonly glow?: Colour;
  readonly colour?: Colour;
  readonly opacity?: number;
  readonly isTransparent?: boolean;
  /** What is less opaque isn't there at all. */
  readonly cutOut?: number;
  readonly isTwoSided?: boolean;
  readonly roughness?: number;
  readonly metalness?: number;
  /** Shown as it is, without light. */
  readonly isUnlit?: boolean;
  /** Pictures cover the surface again and again. */
  readonly isRepeated?: boolean;
}

/** Triangles as the file has them; those of a mesh without light need no normals. */
export type GlbGeometry = Pick<D3ExportGeometry, 'vertices' | 'uvs' | 'ids'> & { readonly normals?: ArrayLike<number> };

/** A 3D model in the single-file form of glTF. Its pictures stay files of their own beside it. */
export class GlbWriter {
  private readonly parts: Uint8Array[] = [];
  private length = 0;
  private readonly views: object[] = [];
  private readonly accessors: object[] = [];
  private readonly meshes: object[] = [];
  private readonly nodes: object[] = [];
  private readonly materials: object[] = [];
  private readonly images: object[] = [];
  private readonly textures: object[] = [];
  private readonly pictures = new Map<string, number>();
  private isUnlit = false;

  addMaterial(material: GlbMaterial): number {
    const { colour = [1, 1, 1], cutOut, isRepeated = true, isTransparent, isUnlit, opacity = 1 } = material;
    const picture = (uri: string | null | undefined, isTiled = isRepeated): { index: number } | undefined =>
      uri ? { index: this.addPicture(uri, isTiled) } : undefined;
    // Surfaces share their grain, whatever their own pictures do.
    const grain = picture(material.normalMap, true);
    this.isUnlit ||= !!isUnlit;
    // What is undefined isn't written.
    const written = {
      name: material.name,
      pbrMetallicRoughness: {
        baseColorTexture: picture(material.map),
        baseColorFactor: [...colour, opacity],
        metallicFactor: material.metalness ?? 1,
        roughnessFactor: material.roughness ?? 1,
        metallicRoughnessTexture: picture(material.finishMap),
      },
      normalTexture: grain && { ...grain, scale: material.normalScale ?? 1 },
      occlusionTexture: picture(material.shadeMap),
      emissiveTexture: picture(material.glowMap),
      emissiveFactor: material.glow,
      alphaMode: isTransparent ? 'BLEND' : cutOut ? 'MASK' : undefined,
      alphaCutoff: isTransparent ? undefined : cutOut || undefined,
      doubleSided: material.isTwoSided || undefined,
      extensions: isUnlit ? { KHR_materials_unlit: {} } : undefined,
    };
    return this.materials.push(written) - 1;
  }

  private addPicture(uri: string, isRepeated: boolean): number {
    const known = this.pictures.get(uri);
    if (known !== undefined) return known;
    const source = this.images.push({ uri }) - 1;
    const index = this.textures.push({ sampler: isRepeated ? 0 : 1, source }) - 1;
    this.pictures.set(uri, index);
    return index;
  }

  /**
   * Gives the triangles a node of their own.
   * @param matrix column by column; left out when the vertices are where they belong
   */
  addMesh(
    name: string,
    { ids, normals, uvs, vertices }: GlbGeometry,
    material: number,
    matrix?: readonly number[],
  ): void {
    const [min, max] = [Array<number>(3).fill(Infinity), Array<number>(3).fill(-Infinity)];
    const places = Float32Array.from(vertices);
    places.forEach((value, i) => {
      min[i % 3] = Math.min(min[i % 3]!, value);
      max[i % 3] = Math.max(max[i % 3]!, value);
    });
    const attributes = {
      POSITION: this.store(places, FLOAT, 'VEC3', { min, max }),
      ...(normals?.length && { NORMAL: this.store(Float32Array.from(normals), FLOAT, 'VEC3') }),
      ...(uvs.length && { TEXCOORD_0: this.store(Float32Array.from(uvs), FLOAT, 'VEC2') }),
    };
    const isLong = vertices.length / 3 > 0xffff;
    const indices = isLong
      ? this.store(Uint32Array.from(ids), LONG, 'SCALAR')
      : this.store(Uint16Array.from(ids), SHORT, 'SCALAR');
    const mesh = this.meshes.push({ primitives: [{ attributes, indices, material }] }) - 1;
    this.nodes.push({ name, mesh, ...(matrix && { matrix }) });
  }

  /**
   * @param root name of the group that holds all meshes; without one they stand in the scene itself
   * @param extras what readers of ours may know about the group
   */
  write(root?: string, extras?: object): Uint8Array {
    const children = this.nodes.map((_, i) => i);
    const document = {
      asset: { version: '2.0' },
      ...(this.isUnlit && { extensionsUsed: ['KHR_materials_unlit'] }),
      scene: 0,
      scenes: [{ name: 'AuxScene', nodes: root ? [this.nodes.length] : children }],
      nodes: root ? [...this.nodes, { name: root, children, ...(extras && { extras }) }] : this.nodes,
      meshes: this.meshes,
      materials: this.materials,
      ...(this.images.length > 0 && {
        images: this.images,
        samplers: [10497, 33071].map((wrap) => ({ magFilter: 9729, minFilter: 9987, wrapS: wrap, wrapT: wrap })),
        textures: this.textures,
      }),
      accessors: this.accessors,
      bufferViews: this.views,
      buffers: [{ byteLength: this.length }],
    };
    const json = new TextEncoder().encode(JSON.stringify(document));
    const padded = new Uint8Array((json.length + 3) & ~3).fill(0x20);
    padded.set(json);
    const size = 28 + padded.length + this.length;
    const file = new Uint8Array(size);
    const view = new DataView(file.buffer);
    [GLTF, 2, size, padded.length, JSON_CHUNK].forEach((value, i) => view.setUint32(i * 4, value, true));
    file.set(padded, 20);
    view.setUint32(20 + padded.length, this.length, true);
    view.setUint32(24 + padded.length, BINARY_CHUNK, true);
    let at = 28 + padded.length;
    for (const part of this.parts) {
      file.set(part, at);
      at += (part.length + 3) & ~3;
    }
    return file;
  }

  /** Every list begins on a multiple of four bytes. */
  private store(
    data: Float32Array | Uint16Array | Uint32Array,
    componentType: number,
    type: string,
    more?: object,
  ): number {
    this.parts.push(new Uint8Array(data.buffer, data.byteOffset, data.byteLength));
    this.views.push({ buffer: 0, byteOffset: this.length, byteLength: data.byteLength });
    this.length += (data.byteLength + 3) & ~3;
    const count = data.length / { VEC3: 3, VEC2: 2, SCALAR: 1 }[type]!;
    return this.accessors.push({ bufferView: this.views.length - 1, componentType, count, type, ...more }) - 1;
  }
}
