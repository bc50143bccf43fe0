/*
 * Collects materials and meshes and packs them into one binary glTF file. Each mesh becomes typed
 * arrays whose bytes join one shared run, while views and accessors record where they lie and what
 * they hold. Entries refer to one another by their index in these lists, so they must keep their
 * order, and a mesh takes the number that addMaterial returned. Writing turns the lists into JSON,
 * puts the bytes behind it and leaves the lists as they were.
 */
import type { Geometry } from './Geometry';

const [FLOAT, SHORT] = [5126, 5123];

/** A 3D model in the single-file form of glTF. Its textures stay files of their own beside it. */
export class GlbWriter {
  private readonly parts: Buffer[] = [];
  /**
   * Bytes in the parts so far, padding included: a multiple of 4, and the offset of the next view.
   */
  private length = 0;
  private readonly views: object[] = [];
  private readonly accessors: object[] = [];
  private readonly meshes: object[] = [];
  private readonly nodes: object[] = [];
  private readonly materials: object[] = [];
  private readonly images: object[] = [];

  /** @param image name of its texture file */
  addMaterial(
    name: string,
    values: { colour?: number; roughness: number; metalness: number; image?: string; isClear?: boolean },
  ): number {
    const { colour = 1, image, isClear, metalness, roughness } = values;
    // The index of the image serves as that of its texture too, since write makes one texture for
    // each image in the same order.
    const texture = image && { baseColorTexture: { index: this.images.push({ uri: image }) - 1 } };
    return (
      this.materials.push({
        name,
        pbrMetallicRoughness: {
          ...(texture || { baseColorFactor: [colour, colour, colour, 1] }),
          metallicFactor: metalness,
          roughnessFactor: roughness,
        },
        ...(isClear && { alphaMode: 'BLEND' }),
      }) - 1
    );
  }

  /** Gives the geometry a node of its own. */
  addMesh(name: string, { indices, normals, positions, uvs }: Geometry, material: number): void {
    const [low, high] = [Array<number>(3).fill(Infinity), Array<number>(3).fill(-Infinity)];
    // The bounds are taken after rounding to 32 bits, so they match the stored values exactly.
    const places = Float32Array.from(positions);
    places.forEach((value, i) => {
      low[i % 3] = Math.min(low[i % 3]!, value);
      high[i % 3] = Math.max(high[i % 3]!, value);
    });
    const attributes = {
      POSITION: this.store(places, FLOAT, 'VEC3', { min: low, max: high }),
      TEXCOORD_0: this.store(Float32Array.from(uvs), FLOAT, 'VEC2'),
      NORMAL: this.store(Float32Array.from(normals), FLOAT, 'VEC3'),
    };
    const primitive = { attributes, indices: this.store(Uint16Array.from(indices), SHORT, 'SCALAR'), material };
    this.nodes.push({ name, mesh: this.meshes.push({ primitives: [primitive] }) - 1 });
  }

  /** @param root name of the group that holds all meshes; without one they stand in the scene itself */
  write(root?: string): Uint8Array {
    const children = this.nodes.map((_, i) => i);
    // The root comes last, so the nodes of the meshes keep their numbers and its own is their
    // count.
    const nodes = root ? [...this.nodes, { name: root, children }] : this.nodes;
    const document = {
      asset: { version: '2.0' },
      scene: 0,
      scenes: [{ name: 'AuxScene', nodes: root ? [this.nodes.length] : children }],
      nodes,
      meshes: this.meshes,
      materials: this.materials,
      ...(this.images.length > 0 && {
        images: this.images,
        samplers: [{ magFilter: 9729, minFilter: 9987, wrapS: 10497, wrapT: 10497 }],
        textures: this.images.map((_, source) => ({ sampler: 0, source })),
      }),
      accessors: this.accessors,
      bufferViews: this.views,
      buffers: [{ byteLength: this.length }],
    };
    // Lengths count bytes, not characters. Spaces fill the text up to a multiple of 4: for 10
    // bytes, -10 & 3 gives 2.
    const text = Buffer.from(JSON.stringify(document));
    const chunks = [
      ...chunk(0x4e4f534a, [text, Buffer.alloc(-text.length & 3, ' ')]),
      ...chunk(0x004e4942, this.parts),
    ];
    const size = chunks.reduce((sum, part) => sum + part.length, 0);
    return Buffer.concat([words(0x46546c67, 2, 12 + size), ...chunks]);
  }

  private store(data: Float32Array | Uint16Array, componentType: number, type: string, more?: object): number {
    const bytes = Buffer.from(data.buffer, data.byteOffset, data.byteLength);
    // The view leaves the padding out, but the next offset counts it: three 16-bit indices take 6
    // bytes, and the next view starts 8 further on.
    this.views.push({ buffer: 0, byteOffset: this.length, byteLength: bytes.length });
    const padding = Buffer.alloc(-bytes.length & 3);
    this.parts.push(bytes, padding);
    this.length += bytes.length + padding.length;
    const count = data.length / { VEC3: 3, VEC2: 2, SCALAR: 1 }[type]!;
    return this.accessors.push({ bufferView: this.views.length - 1, componentType, count, type, ...more }) - 1;
  }
}

function words(...values: number[]): Buffer {
  const bytes = Buffer.alloc(values.length * 4);
  values.forEach((value, i) => bytes.writeUInt32LE(value, i * 4));
  return bytes;
}

/**
 * The length covers any padding among the parts, but not the 8 bytes of this header.
 */
const chunk = (type: number, parts: readonly Buffer[]): Buffer[] => [
  words(
    parts.reduce((sum, { length }) => sum + length, 0),
    type,
  ),
  ...parts,
];
