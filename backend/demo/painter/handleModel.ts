/** A box: x across the sash, y outward and z up of its lowest corner, then of its highest, in mm. */
type Box = readonly number[];

/** Viewers turn the mesh whose name begins with "hand_". */
const MESHES: readonly { readonly name: string; readonly colour: number; readonly boxes: readonly Box[] }[] = [
  { name: 'plate', colour: 0.72, boxes: [[-15, -8, -15, 15, 0, 75]] },
  {
    name: 'hand_lever',
    colour: 0.42,
    boxes: [
      [-7, -30, 18, 7, -8, 32],
      [-9, -40, -75, 9, -30, 36],
    ],
  },
];

/** The casement handle for the 3D view as a GLB file, in the coordinates of the design: the reference point at 0. */
export function handleModel(): Uint8Array {
  const parts: Buffer[] = [];
  const views: object[] = [];
  const accessors: object[] = [];
  const store = (data: Float32Array | Uint16Array, size: number, more: object): number => {
    const bytes = Buffer.from(data.buffer);
    views.push({
      buffer: 0,
      byteOffset: parts.reduce((sum, part) => sum + part.length, 0),
      byteLength: bytes.length,
    });
    parts.push(bytes, Buffer.alloc(-bytes.length & 3));
    return accessors.push({ bufferView: views.length - 1, count: data.length / size, ...more }) - 1;
  };

  const meshes = MESHES.map(({ name, boxes }, material) => {
    const { positions, normals, indices } = surface(boxes);
    const axis = (i: number): number[] => positions.filter((_, at) => at % 3 === i);
    return {
      name,
      primitives: [
        {
          attributes: {
            POSITION: store(Float32Array.from(positions), 3, {
              componentType: 5126,
              type: 'VEC3',
              min: [0, 1, 2].map((i) => Math.min(...axis(i))),
              max: [0, 1, 2].map((i) => Math.max(...axis(i))),
            }),
            NORMAL: store(Float32Array.from(normals), 3, { componentType: 5126, type: 'VEC3' }),
          },
          indices: store(Uint16Array.from(indices), 1, { componentType: 5123, type: 'SCALAR' }),
          material,
        },
      ],
    };
  });
  const binary = Buffer.concat(parts);
  return pack(
    {
      asset: { version: '2.0' },
      scene: 0,
      scenes: [{ nodes: meshes.map((_, i) => i) }],
      nodes: meshes.map(({ name }, mesh) => ({ name, mesh })),
      meshes,
      materials: MESHES.map(({ colour }) => ({
        pbrMetallicRoughness: {
          baseColorFactor: [colour, colour, colour, 1],
          metallicFactor: 0.4,
          roughnessFactor: 0.4,
        },
      })),
      accessors,
      bufferViews: views,
      buffers: [{ byteLength: binary.length }],
    },
    binary,
  );
}

function surface(boxes: readonly Box[]): { positions: number[]; normals: number[]; indices: number[] } {
  const positions: number[] = [];
  const normals: number[] = [];
  const indices: number[] = [];
  for (const box of boxes)
    for (const axis of [0, 1, 2])
      for (const side of [-1, 1]) {
        const [u, v] = [(axis + 1) % 3, (axis + 2) % 3];
        const first = positions.length / 3;
        for (const corner of [0, 1, 2, 3]) {
          const point = [0, 0, 0];
          point[axis] = box[side < 0 ? axis : axis + 3]!;
          point[u] = box[corner === 1 || corner === 2 ? u + 3 : u]!;
          point[v] = box[corner >= 2 ? v + 3 : v]!;
          positions.push(...point);
          normals.push(...[0, 1, 2].map((i) => (i === axis ? side : 0)));
        }
        // Counter-clockwise as seen from outside.
        const order = side > 0 ? [0, 1, 2, 0, 2, 3] : [0, 2, 1, 0, 3, 2];
        indices.push(...order.map((i) => first + i));
      }
  return { positions, normals, indices };
}

function pack(description: object, binary: Buffer): Uint8Array {
  const text = Buffer.from(JSON.stringify(description));
  const json = Buffer.concat([text, Buffer.alloc(-text.length & 3, ' ')]);
  const head = (length: number, type: number): Buffer => {
    const bytes = Buffer.alloc(8);
    bytes.writeUInt32LE(length, 0);
    bytes.writeUInt32LE(type, 4);
    return bytes;
  };
  const chunks = [head(json.length, 0x4e4f534a), json, head(binary.length, 0x004e4942), binary];
  const file = Buffer.alloc(12);
  file.writeUInt32LE(0x46546c67, 0);
  file.writeUInt32LE(2, 4);
  file.writeUInt32LE(12 + chunks.reduce((sum, chunk) => sum + chunk.length, 0), 8);
  return Buffer.concat([file, ...chunks]);
}
