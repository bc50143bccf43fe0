import { type Material, MeshStandardMaterial, type Texture } from 'three';
import type { SurfaceType } from './SurfaceType';

interface Finish {
  /** Left out where the page sets them for all such parts at once. */
  readonly roughness?: number;
  readonly metalness?: number;
  /** Lets through what stands behind it: how much it covers where its texture is solid. */
  readonly cover?: number;
  /** How strong the shared grain of the normal map is; 0 where the surface is smooth. */
  readonly grain: number;
}

/** What aluminium with a coat of paint or a foil of wood looks like, unless the page says otherwise. */
export const COATED = { roughness: 0.36, metalness: 0.36 } as const;

const FINISHES: Readonly<Record<SurfaceType, Finish>> = {
  profile: { grain: 0.25 },
  sill: { grain: 0.25 },
  glass: { roughness: 0.03, metalness: 0, cover: 0.42, grain: 0 },
  technics: { roughness: 0.03, metalness: 0, cover: 1, grain: 0 },
  screen: { roughness: 0.8, metalness: 0, cover: 1, grain: 0 },
  mesh: { roughness: 0.4, metalness: 0.6, cover: 1, grain: 0 },
  wall: { roughness: 0.96, metalness: 0.04, grain: 0.6 },
  hardware: { roughness: 0.3, metalness: 0.85, grain: 0 },
};

/** Whether the surface keeps its own roughness and metalness, whatever the page sets for the others. */
export const isFixed = (type: SurfaceType): boolean => FINISHES[type].roughness !== undefined;

/** The material of a part, for a model that is built from the design. */
export function createMaterial(
  type: SurfaceType,
  maps: { map?: Texture | null; normalMap?: Texture | null } = {},
): MeshStandardMaterial {
  const material = new MeshStandardMaterial({ ...COATED, map: maps.map ?? null, normalMap: maps.normalMap ?? null });
  dressMaterial(material, type);
  return material;
}

/** Gives a material, one from a model file too, the look of what it stands for. Unlit ones keep theirs. */
export function dressMaterial(material: Material, type: SurfaceType): void {
  const { cover, grain, metalness, roughness } = FINISHES[type];
  if (cover !== undefined) {
    material.opacity = cover;
    material.transparent = true;
    // A pane hides nothing: neither what is drawn after it, nor its own second face.
    material.depthWrite = false;
  }
  if (!(material instanceof MeshStandardMaterial)) return;
  if (roughness !== undefined) material.roughness = roughness;
  if (metalness !== undefined) material.metalness = metalness;
  material.normalScale.setScalar(grain);
  if (type === 'glass') mirror(material);
  material.needsUpdate = true;
}

/** Of one face of a pane: insulating glass has four. */
const FACES = 3.2;

/**
 * Light that a pane throws back doesn't get weaker because the pane is clear: it is as bright as on a black one. So it
 * adds to the opacity instead of being multiplied by it.
 */
function mirror(material: MeshStandardMaterial): void {
  material.onBeforeCompile = (shader) => {
    shader.fragmentShader = shader.fragmentShader.replace(
      '#include <opaque_fragment>',
      // The room alone: a lamp would be a hard white dot.
      `vec3 mirrored = ${FACES.toFixed(1)} * reflectedLight.indirectSpecular;
      float shine = clamp(max(mirrored.r, max(mirrored.g, mirrored.b)), 0.0, 1.0);
      float covered = 1.0 - (1.0 - diffuseColor.a) * (1.0 - shine);
      outgoingLight = (totalDiffuse * diffuseColor.a + mirrored) / max(covered, 0.001);
      diffuseColor.a = covered;
      #include <opaque_fragment>`,
    );
  };
  material.customProgramCacheKey = () => 'pane';
}
