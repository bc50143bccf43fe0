import {
  CompressedCubeTexture,
  DataUtils,
  HalfFloatType,
  LinearFilter,
  LinearMipmapLinearFilter,
  NeutralToneMapping,
  RGBAFormat,
  type CompressedTextureMipmap,
  type WebGLRenderer,
} from 'three';
import { lightOf } from './room';

interface Level {
  readonly size: number;
  /** Brightness of every texel, face by face. */
  readonly light: Float32Array;
}

/** Sides of the picture for surfaces from a mirror to the roughest one, in pixels of one face. */
const SIZES = [128, 64, 32, 16, 8];

/**
 * The room that metal and glass mirror. Without it they look like grey plastic, whatever lamps the scene has.
 *
 *     const daylight = new Daylight(renderer);
 *     scene.environment = daylight.texture;
 *
 * It is worked out instead of being drawn and blurred by the graphics card, which takes a phone far longer.
 */
export class Daylight {
  readonly texture: CompressedCubeTexture;

  /** Also sets how the renderer turns light into colours: bright parts keep their hue. */
  constructor(renderer: WebGLRenderer) {
    renderer.toneMapping = NeutralToneMapping;
    const levels = createLevels();
    const faces = Array.from({ length: 6 }, (_, face) => ({
      width: SIZES[0]!,
      height: SIZES[0]!,
      mipmaps: levels.map((level) => toMipmap(level, face)),
    }));
    this.texture = new CompressedCubeTexture(faces as never, RGBAFormat as never, HalfFloatType);
    this.texture.minFilter = LinearMipmapLinearFilter;
    this.texture.magFilter = LinearFilter;
    this.texture.isPMREMTexture = true;
    this.texture.needsUpdate = true;
  }

  dispose(): void {
    this.texture.dispose();
  }
}

function createLevels(): Level[] {
  const last = SIZES.length - 1;
  const source = createLevel(16, (x, y, z) => lightOf(x, y, z, 0.12));
  return SIZES.map((size, i) => {
    const roughness = 1 - Math.sqrt(1 - i / last);
    // Nearly smooth surfaces mirror the room with soft borders; rough ones gather light from half of it.
    if (roughness < 0.4) return createLevel(size, (x, y, z) => lightOf(x, y, z, 4 * roughness ** 2));
    return createLevel(size, gatherer(source, roughness ** 2));
  });
}

type Sight = (x: number, y: number, z: number) => number;

function createLevel(size: number, lightIn: Sight): Level {
  const light = new Float32Array(6 * size * size);
  eachTexel(size, (texel, x, y, z) => (light[texel] = lightIn(x, y, z)));
  return { size, light };
}

/** Sums up what reaches a rough surface, each direction by its share in the reflection. */
function gatherer({ light, size }: Level, alpha: number): Sight {
  const texels = new Float32Array(light.length * 5);
  eachTexel(size, (texel, x, y, z, solid) => texels.set([x, y, z, solid, light[texel]!], texel * 5));
  const sharpness = alpha ** 2 - 1;
  return (x, y, z) => {
    let [sum, weights] = [0, 0];
    for (let i = 0; i < texels.length; i += 5) {
      const cos = x * texels[i]! + y * texels[i + 1]! + z * texels[i + 2]!;
      if (cos <= 0) continue;
      // Between the directions to the eye and to the light, with the eye straight above.
      const half = (1 + cos) / 2;
      const weight = (cos * texels[i + 3]!) / (half * sharpness + 1) ** 2;
      sum += weight * texels[i + 4]!;
      weights += weight;
    }
    return sum / weights;
  };
}

/** For each face what leads right, down and out of it. Cube pictures are seen from inside: left and right change places. */
const FACES = [
  [0, 0, -1, 0, -1, 0, -1, 0, 0],
  [0, 0, 1, 0, -1, 0, 1, 0, 0],
  [-1, 0, 0, 0, 0, 1, 0, 1, 0],
  [-1, 0, 0, 0, 0, -1, 0, -1, 0],
  [-1, 0, 0, 0, -1, 0, 0, 0, 1],
  [1, 0, 0, 0, -1, 0, 0, 0, -1],
] as const;

/** Calls with the number of the texel, its direction in the scene, and how much of the view it covers. */
function eachTexel(size: number, call: (texel: number, x: number, y: number, z: number, solid: number) => void): void {
  let texel = 0;
  for (const [ax, ay, az, bx, by, bz, cx, cy, cz] of FACES)
    for (let row = 0; row < size; row++)
      for (let column = 0; column < size; column++) {
        const a = (2 * column + 1) / size - 1;
        const b = (2 * row + 1) / size - 1;
        const scale = 1 / Math.sqrt(a * a + b * b + 1);
        call(
          texel++,
          (a * ax + b * bx + cx) * scale,
          (a * ay + b * by + cy) * scale,
          (a * az + b * bz + cz) * scale,
          scale ** 3,
        );
      }
}

function toMipmap({ light, size }: Level, face: number): CompressedTextureMipmap {
  const data = new Uint16Array(4 * size * size).fill(DataUtils.toHalfFloat(1));
  for (let i = 0; i < size * size; i++)
    data.fill(DataUtils.toHalfFloat(light[face * size * size + i]!), i * 4, i * 4 + 3);
  return { data: data as never, width: size, height: size };
}
