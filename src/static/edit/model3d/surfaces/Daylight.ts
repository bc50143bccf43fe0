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

type Vector = [x: number, y: number, z: number];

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
  const source = createLevel(16, (direction) => lightOf(direction, 0.12));
  return SIZES.map((size, i) => {
    const roughness = 1 - Math.sqrt(1 - i / last);
    // Nearly smooth surfaces mirror the room with soft borders; rough ones gather light from half of it.
    if (roughness < 0.4) return createLevel(size, (direction) => lightOf(direction, 4 * roughness ** 2));
    const gather = gatherer(source, roughness ** 2);
    return createLevel(size, gather);
  });
}

function createLevel(size: number, lightIn: (direction: Vector) => number): Level {
  const light = new Float32Array(6 * size * size);
  eachTexel(size, (direction, texel) => (light[texel] = lightIn(direction)));
  return { size, light };
}

/** Sums up what reaches a rough surface, each direction by its share in the reflection. */
function gatherer({ light, size }: Level, alpha: number): (normal: Vector) => number {
  const texels: number[] = [];
  eachTexel(size, (direction, texel, solid) => texels.push(...direction, solid, light[texel]!));
  const sharpness = alpha ** 2 - 1;
  return ([x, y, z]) => {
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

/** Calls with the direction in the scene, the number of the texel, and how much of the view it covers. */
function eachTexel(size: number, call: (direction: Vector, texel: number, solid: number) => void): void {
  for (let texel = 0; texel < 6 * size * size; texel++) {
    const face = Math.floor(texel / size ** 2);
    const a = (2 * (texel % size) + 1) / size - 1;
    const b = (2 * (Math.floor(texel / size) % size) + 1) / size - 1;
    const length = Math.hypot(a, b, 1);
    // Cube pictures are seen from inside: left and right change places.
    const [x, y, z] = [
      [1, -b, -a],
      [-1, -b, a],
      [a, 1, b],
      [a, -1, -b],
      [a, -b, 1],
      [-a, -b, -1],
    ][face] as Vector;
    call([-x / length, y / length, z / length], texel, 1 / length ** 3);
  }
}

function toMipmap({ light, size }: Level, face: number): CompressedTextureMipmap {
  const data = new Uint16Array(4 * size * size);
  for (let i = 0; i < size * size; i++) {
    const value = DataUtils.toHalfFloat(light[face * size * size + i]!);
    data.set([value, value, value, DataUtils.toHalfFloat(1)], i * 4);
  }
  return { data: data as never, width: size, height: size };
}
