import type { MaterialData } from '@edit/catalog/materials/MaterialData';
import type { ProfileFillData } from '@edit/catalog/materials/ProfileFillData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { assign } from '@edit/framework/records/assign';
import { D3MatData } from '@edit/model3d/D3MatData';
import { D3Util } from '@edit/model3d/geometry/D3Util';
import type { SurfaceKit } from '@edit/model3d/scene/SurfaceKit';
import type { SurfaceType } from '@edit/model3d/surfaces/SurfaceType';

/** The pictures that every 3D view has from the start. */
export type BasePicture = 'profile' | 'sill' | 'wall' | 'glass' | 'yarn';

/** What a store makes surfaces from. */
interface Making {
  readonly id: string;
  /** Of the picture's file name. */
  readonly prefix: string;
  readonly picture: CanvasImageSource;
  /** With its dot. */
  readonly extension: string;
  readonly type: SurfaceType;
  /** Laid over bars and walls again and again; panes show it once. */
  readonly isRepeated?: boolean;
  readonly hasGrain?: boolean;
}

/**
 * Surfaces of the 3D model. Each colour or fill becomes one when it is first asked for; all parts share it, and a
 * published model takes its picture along.
 */
export abstract class D3MatBaseLogic extends DWLogic {
  /** Comes with the 3D code, when the first view is opened. */
  static kit: SurfaceKit | null = null;

  private readonly held = new Map<string, D3MatData>();

  /** Held surfaces can be drawn again afterwards. */
  free(): void {
    for (const mat of this.held.values()) mat.free();
  }

  /** The surface that is held under the key; else the one that is made now, if one can be made. */
  protected share(key: string, make: () => D3MatData | null): D3MatData | null {
    const held = this.held.get(key);
    if (held) return held;
    const mat = make();
    if (mat) this.held.set(key, mat);
    return mat;
  }

  protected make({ extension, hasGrain = true, id, isRepeated = false, picture, prefix, type }: Making): D3MatData {
    const { kit } = D3MatBaseLogic;
    if (!kit) throw new Error('The 3D code is not loaded');
    const name = D3Util.generate(prefix);
    const mat = assign(new D3MatData(), { id, name });
    mat.diffuseImage = assign(kit.copy(picture), { websrc: name + extension });
    ({ width: mat.width, height: mat.height } = mat.diffuseImage);
    mat.diffuse = kit.createTexture(mat.diffuseImage, { isRepeated });
    mat.standardMat = kit.createMaterial(type, mat.diffuse, hasGrain);
    this.logics.d3Export.collectMaterial.push(mat);
    return mat;
  }

  /** One of the pictures that are there from the start. */
  protected basePicture(name: BasePicture): CanvasImageSource {
    return D3MatBaseLogic.kit!.pictures[name];
  }
}

/** The loaded picture of a catalog record; none when it couldn't be had. */
export function pictureOf(record: MaterialData | ProfileFillData | null | undefined): CanvasImageSource | null {
  const texture = record?.diffuseData as { source?: { resource?: CanvasImageSource } } | null | undefined;
  return texture?.source?.resource ?? null;
}
