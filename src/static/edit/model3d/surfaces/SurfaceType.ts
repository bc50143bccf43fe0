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
 * @param texture address or file name of its picture
 * @returns "hardware" for what no other name fits: hardware models bring materials of their own
 */
export function surfaceTypeOf(texture: string): SurfaceType {
  const [, prefix = ''] = /(?:^|\/)([A-Z]{3})_[^/]*$/.exec(texture) ?? [];
  return BY_PREFIX[prefix] ?? 'hardware';
}
