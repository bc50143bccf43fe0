/** What a part of a model is made of, as far as it shows. */
export type SurfaceType = 'profile' | 'sill' | 'glass' | 'technics' | 'screen' | 'mesh' | 'wall' | 'hardware';

/** The names of textures begin with what they are for. */
const BY_PREFIX: Readonly<Record<string, SurfaceType>> = {
  IPR: 'profile',
  IWS: 'sill',
  IGL: 'glass',
  ITE: 'technics',
  IYA: 'screen',
  IGA: 'mesh',
  IWA: 'wall',
};

/**
 * @param texture address or file name of its picture, empty without one
 * @param part name of the mesh that wears it: hardware brings materials of its own
 */
export function surfaceTypeOf(texture: string, part = ''): SurfaceType {
  const [, prefix = ''] = /(?:^|\/)([A-Z]{3})_[^/]*$/.exec(texture) ?? [];
  return BY_PREFIX[prefix] ?? (part.startsWith('GME_') ? 'hardware' : 'profile');
}
