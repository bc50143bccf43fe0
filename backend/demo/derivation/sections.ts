/*
 * Builds a section record for each profile definition and for the halves that combined profiles
 * consist of. While the definitions are mapped, halves collect in a shared map, so they can be
 * appended only once that pass is over. A combined record names its halves in `mids` and has no
 * drawing files of its own; plain profiles and halves carry a full and a light one. `membersOf`
 * separately gives the halves' placement, in the same order.
 */
import { HALVES, LENGTH_ACCESSORIES, MATERIAL_TYPES, OUTLINES, PROFILES } from '../definitions/profiles';
import type { DemoRecord } from '../DemoStore';
import { sectionPicture } from '../painter/sectionPicture';
import type { DemoFiles } from './DemoFiles';

export interface Section extends DemoRecord {
  readonly id: string;
  readonly codenum: string;
  readonly name: string;
  /** 1 bar, 2 accessory counted by length. */
  readonly toptype: number;
  readonly materiel_w: number;
  readonly materiel_h: number;
  readonly is_combine: number;
  readonly mids?: readonly string[];
  readonly wiring_sets: readonly { readonly wiringcode: string; wiringname: string; readonly wiringoffset: number }[];
}

/** A profile within a combined one or on an edge, in mm from the edge's start line and indoor face. */
export interface Member extends DemoRecord {
  readonly id: string;
  readonly x: number;
  readonly y: number;
  /** "A" takes the indoor colour, "B" the outdoor one. */
  readonly color: 'A' | 'B';
}

/**
 * Each list is flat, x and y in turn. The contour has to come first, since measuring and the light
 * drawing read only that list.
 */
export type Outline = readonly (readonly number[])[];

/** Wall thickness of the boxes that stand for profiles without an outline, in mm. */
const WALL = 2;

export function deriveSections(files: DemoFiles): Section[] {
  const halves = new Map<string, Section>();
  const sections = PROFILES.map(([id, codenum, name, type, width, depth, insert, sight, single, price]): Section => {
    const members = HALVES[id];
    members?.forEach((half, face) => {
      // A half shared by several combined profiles is derived once and keeps the code number and
      // name of the first.
      if (!halves.has(half)) halves.set(half, deriveHalf(half, `${codenum}-${'AB'[face]}`, name, face, files));
    });
    const outline = OUTLINES[id] ?? box(width, depth);
    // Only null leaves out the insert or sight line; an offset of 0 still yields one.
    return {
      id,
      codenum,
      name,
      toptype: LENGTH_ACCESSORIES.includes(id) || type === 61 ? 2 : 1,
      materieltype: type,
      materieltypeName: MATERIAL_TYPES[type],
      materiel_w: width,
      materiel_h: depth,
      single,
      price,
      cost_price: Math.round(price * 70) / 100,
      is_combine: members ? 1 : 0,
      ...(members ? { mids: members } : drawings(id, outline, files)),
      materiel_img: files.picture(`section/${id}`, () =>
        sectionPicture(members ? members.map((half) => OUTLINES[half]!) : [outline]),
      ),
      wiring_sets: [
        { wiringcode: 'XQS', wiringname: '起始线', wiringoffset: 0 },
        { wiringcode: 'XZZ', wiringname: '终止线', wiringoffset: width },
        ...(insert === null ? [] : [{ wiringcode: 'XCR', wiringname: '插入线', wiringoffset: insert }]),
        ...(sight === null ? [] : [{ wiringcode: 'XJG', wiringname: '见光线', wiringoffset: sight }]),
      ],
    };
  });
  // Ids are compared as numbers, so "9" comes before "10".
  return [...sections, ...halves.values()].sort((a, b) => Number(a.id) - Number(b.id));
}

/** Members of combined profiles, drawn in the coordinates of the whole. */
export function membersOf(id: string): Member[] | undefined {
  // Undefined for a profile that isn't combined.
  return HALVES[id]?.map((half, face) => ({
    id: half,
    x: 0,
    y: 0,
    xs: 1,
    ys: 1,
    ro: 0,
    color: face === 0 ? 'A' : 'B',
  }));
}

function deriveHalf(id: string, codenum: string, name: string, face: number, files: DemoFiles): Section {
  // No box stands in here: a half needs an outline of its own.
  const outline = OUTLINES[id]!;
  // Even indexes hold x, odd ones y: 0,0,60,0,60,50,0,50 gives 60 for axis 0 and 50 for axis 1.
  const extent = (axis: number): number => {
    const values = outline[0]!.filter((_, index) => index % 2 === axis);
    return Math.max(...values) - Math.min(...values);
  };
  return {
    id,
    codenum,
    name: `${name}（${face === 0 ? '室内' : '室外'}）`,
    toptype: 1,
    materiel_w: extent(0),
    materiel_h: extent(1),
    is_combine: 0,
    ...drawings(id, outline, files),
    materiel_img: files.picture(`section/${id}`, () => sectionPicture([outline])),
    wiring_sets: [],
  };
}

function box(width: number, depth: number): Outline {
  const rectangle = (inset: number): number[] => [
    inset,
    inset,
    width - inset,
    inset,
    width - inset,
    depth - inset,
    inset,
    depth - inset,
  ];
  // For 60 by 50, the outer rectangle spans 0,0 to 60,50 and the inner one 2,2 to 58,48.
  return [rectangle(0), rectangle(WALL)];
}

/** The drawing for 3D and measuring, and a light one that keeps only the contour. */
function drawings(id: string, outline: Outline, files: DemoFiles): object {
  // `mun` counts points, not numbers: eight values make 4.
  const drawing = (lists: Outline) => () => ({
    polylines: lists.map((vertex) => ({ mun: vertex.length / 2, vertex })),
  });
  return {
    json_file: files.json(`section/${id}`, drawing(outline)),
    json_files: files.json(`section/${id}-low`, drawing(outline.slice(0, 1))),
  };
}
