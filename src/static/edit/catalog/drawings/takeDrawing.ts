import type { MemberPlacement, ProfileSectionData } from '../materials/ProfileSectionData';
import { flatGroups } from './flatGroups';
import { readPlacement } from './readPlacement';
import { SectionPolygonData } from './SectionPolygonData';

/** A profile's cross-section as its drawing file has it; that of a combined profile lists its members instead. */
type Drawing = { polylines?: readonly object[]; lines?: readonly number[] } | readonly object[];

/** Takes over the outlines of a profile's drawing. */
export function takeDrawing(drawing: Drawing | null | undefined, profile: ProfileSectionData): void {
  if (!drawing) return;
  if (profile.group) {
    profile.infos = (drawing as readonly MemberPlacement[]).map((place) => readPlacement(place));
    return;
  }
  const { polylines, lines = [] } = drawing as Exclude<Drawing, readonly object[]>;
  const outlines = [...(polylines ?? []), ...flatGroups(lines, 4).map((vertex) => ({ vertex }))];
  profile.infos = [...(profile.infos ?? []), ...outlines.map((outline) => new SectionPolygonData(outline))];
}
