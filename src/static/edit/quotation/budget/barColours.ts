/*
 * Works out the material ids that a bar is ordered in from its colours, its profile and the way
 * its edge material places the profile. A profile without members gets one id, a combined one gets
 * an id for each of faces A and B. Wherever no colour is found, the id of a bare bar stands in.
 */
import type { ColorData } from '@edit/catalog/materials/ColorData';
import type { MemberPlacement, ProfileSectionData } from '@edit/catalog/materials/ProfileSectionData';
import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import type { ProfilePlacement } from '@edit/catalog/materials/SapwoodData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { SapwoodUtil } from '@edit/document/profiles/SapwoodUtil';
import type { JsonMap } from '@edit/framework/records/VO';

/** Stands for a bar without a colour. */
const BARE = '1';

/** The colours that a bar is ordered in: one, or one for each face of a combined profile. */
export function barColours(bar: PartSectionData, profile: ProfileSectionData): JsonMap {
  const { colors, number, sapwood } = bar;
  const idOf = (face: string | undefined): string => colourOf(colors, face)?.id ?? BARE;
  const place = SapwoodUtil.retrieveProfileData(sapwood, profile, number);
  if (!profile.members.length) {
    const face = SapwoodUtil.retrieveColor(sapwood, profile, number);
    return { materialAID: idOf(face === 'd' ? 'c' : face) };
  }
  const { groups } = profile;
  // Without a placement or groups there is nothing to turn, so each face keeps its own colour.
  if (!place || !groups) return { materialAID: idOf('a'), materialBID: idOf('b') };
  if (place.reverse !== undefined) {
    const [a, b] = ['a', 'b'].map((face) => ProfileUtil.reverseChildColor(place.reverse!, face));
    // If the profile has its default material enabled, that takes face B in place of the bar's
    // colour.
    const own = profile.materialDefaultEnabled ? profile.materialDefault : colourOf(colors, b);
    return { colorReverse: place.reverse, materialAID: idOf(a), materialBID: own?.id ?? BARE };
  }
  const [a, b] = [faceOf(profile, place, 'a'), faceOf(profile, place, 'b')];
  // Face B decides if it is known, face A only otherwise: B showing "a" means turned, B showing
  // "b" means not. With neither known, colorReverse is left out.
  const turned = b !== undefined ? b === 'a' : a === 'b';
  return { ...((a ?? b) !== undefined && { colorReverse: turned }), materialAID: idOf(a), materialBID: idOf(b) };
}

/**
 * Any other face, or a bar without colours, gives null, which the callers turn into BARE.
 */
function colourOf(colors: ColorData | null, face: string | undefined): { readonly id: string } | null {
  return face === 'a' || face === 'b' || face === 'z' ? (colors?.[face] ?? null) : null;
}

/** Which colour the edge material gives the member that makes up a face. */
function faceOf({ groups, infos }: ProfileSectionData, place: ProfilePlacement, face: string): string | undefined {
  // Takes the first member of the face that the catalog knows. Callers make sure that groups is
  // set.
  const member = groups![face]?.find((id) => ProfileUtil.retrieveSection(id));
  const at = (infos as readonly MemberPlacement[]).findIndex(
    ({ color = '', id }) => String(id) === member && color.toLowerCase() === face,
  );
  // Children are matched to infos by index; a member that isn't found gives -1 and so undefined.
  return place.children?.[at]?.color?.toLowerCase();
}
