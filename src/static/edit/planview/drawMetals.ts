import { FanOpenMode } from '@edit/codes/FanOpenMode';
import { MetalOrient } from '@edit/codes/MetalOrient';
import type { PartMetalFrameData } from '@edit/document/hardware/PartMetalFrameData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ShapeUtil } from '@edit/document/profiles/ShapeUtil';
import { PartMetalTextData } from '@edit/document/texts/PartMetalTextData';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Figure } from './Figure';
import type { PlanformFanView } from './PlanformFanView';
import type { PlanformFrameView } from './PlanformFrameView';
import { PlanformMetalText } from './PlanformMetalText';
import { PlanformText } from './PlanformText';
import type { TakenSpace } from './TakenSpace';
import type { TextLayer } from './TextLayer';

/** In px of the picture. Quieter than sizes and openings. */
const LOOK = { size: 12, color: 0x4a5666 };
/** From the sash to the text of a mark, whose tip touches the sash. */
const AWAY = 70;
/** Between a text and the face of the frame, in px. */
const GAP = 3;
/** Item that stands for no hardware. */
const NONE = '000';
/** Of a sliding sash: the side whose hardware is written toward the left. */
const RIGHT_SIDE = 2;

export interface MetalNames {
  /** The catalog's names, else those of the design. */
  readonly ofItems: boolean;
  readonly hidden: boolean;
}

/** Hardware on one side of a sash that is mounted on the same bar shares a mark. */
interface Group {
  readonly index: number;
  readonly orient: number;
  readonly metals: readonly PartMetalFrameData[];
}

function groupsOf(fan: PlanformFanView['fan']): Group[] {
  const shown = PartUtil.retrieveMetalsByPart(fan)
    .filter(({ index, profile, visible }) => visible && index !== -1 && profile && profile.number !== NONE)
    .sort((a, b) => a.index - b.index || b.partType - a.partType || a.order - b.order);
  return [...new Set(shown.map(({ index }) => index))].flatMap((index) =>
    [MetalOrient.IN, MetalOrient.OUT].flatMap((orient) => {
      const metals = shown.filter((metal) => metal.index === index && metal.orient === orient);
      return metals.length ? [{ index, orient, metals }] : [];
    }),
  );
}

/** Marks where hardware sits on a sash, with its names in the layer of texts. */
export function drawMetals(
  plan: ProjectData,
  view: PlanformFanView,
  frame: PlanformFrameView,
  texts: TextLayer,
  taken: TakenSpace,
  names: MetalNames,
): PlanformText[] {
  return groupsOf(view.fan).map((group) => {
    const mark = markOf(view, frame, group);
    const label = group.metals.map(({ label, profile }) => (names.ofItems ? profile!.label : label)).join('\n');
    const record = recordOf(plan, group.metals[0]!, label, names.hidden);
    const isIn = group.orient === MetalOrient.IN;
    const anchor = mark.locate({ x: 0, y: AWAY }, frame.parent!);
    record.anchorX = anchor.x;
    record.anchorY = anchor.y;
    record.orient = isIn ? 1 : -1;
    record.enabled = true;
    const { color, size } = LOOK;
    const look = { color, size: size * texts.pixel, rotation: frame.rotation };
    const text = texts.add(new PlanformMetalText(record, look));
    placeBeside(text, mark, view, frame, group, GAP * texts.pixel);
    taken.settle(text, frame.rotation + (record.orient * Math.PI) / 2, true);
    frame.makeRoom(text);
    return text;
  });
}

/** The text begins where the mark ends and runs on away from the sash, at least to beyond the frame. */
function placeBeside(
  text: PlanformMetalText,
  mark: Figure,
  { fan }: PlanformFanView,
  frame: PlanformFrameView,
  { index }: Group,
  gap: number,
): void {
  const { orient } = text.record;
  const { height, width } = text.room;
  const [tip, end] = [0, AWAY].map((y) => mark.locate({ x: 0, y }, frame)) as [PointLike, PointLike];
  // An open sash comes nearer toward one end of the text.
  const slope = Math.abs((end.x - tip.x) / (end.y - tip.y));
  const face = frame.band.place({ x: end.x, y: orient > 0 ? 0 : -DesignConsts.PLANFORM_FRAME_HEIGHT }).y;
  const away = Math.max(orient * end.y + (width * slope) / 2, orient * face + gap) + height / 2;
  const slides = FanOpenMode.SLIDES_JUDGE[fan.openMode];
  const along = slides ? (index === RIGHT_SIDE ? -width / 2 : width / 2) : 0;
  text.moveTo(frame.matrix.apply({ x: end.x + along, y: orient * away }));
}

function markOf({ box, seat }: PlanformFanView, { frame }: PlanformFrameView, { metals, orient }: Group): Figure {
  const x = (ShapeUtil.getShapePointMetal(metals[0]!)?.x ?? 0) - (frame.bounds?.left ?? 0);
  const share = MathUtil.clamp(Math.abs(x - box.x) / (box.width || 1), 0.2, 0.8);
  const at = Point2DUtil.interpolate(seat.end, seat.start, share);
  const rotation = seat.directionAt(at) + (orient === MetalOrient.IN ? 0 : Math.PI);
  const mark = seat.holder.add(new Figure().moveTo(seat.place(at), rotation));
  const corners = [
    { x: 0, y: 0 },
    { x: 20, y: 60 },
    { x: -20, y: 60 },
  ];
  mark.polygon(corners, { width: 0, fill: 0 });
  return mark;
}

/** A name that the user has typed stays. */
function recordOf(plan: ProjectData, { id }: PartMetalFrameData, name: string, hidden: boolean): PartMetalTextData {
  const known = plan.metalTexts.get(id);
  const record = known ?? new PartMetalTextData({ partID: id });
  if (!known) plan.metalTexts.set(id, record);
  record.metalLabel = name;
  if (!record.edited) record.label = hidden ? PlanformText.BLANK : name;
  return record;
}
