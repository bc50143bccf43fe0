import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { RulerData } from '@edit/document/rulers/RulerData';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import type { TextPlacer } from '../sketch/TextPlacer';
import type { Ruler } from './Ruler';
import { RulerArc } from './RulerArc';
import { RulerEdge } from './RulerEdge';
import { RulerMetal } from './RulerMetal';

/**
 * Sizes beside the design keep their places. Those inside it make way for the drawing, and show only what no ruler
 * beside it tells; while they are used, or something of their frame or post is selected, they show in any case.
 * @param selected null for a picture, where nothing is. Nobody can zoom that: heights of hardware in the frame show in it even
 * where an opening line runs through them
 */
export function placeRulerTexts(
  rulers: readonly Ruler[],
  placer: TextPlacer,
  design: Rectangle,
  selected: readonly object[] | null,
): void {
  const beside = rulers.filter((ruler) => !isInside(ruler, design));
  const inner = rulers.filter((ruler) => isInside(ruler, design) && placer.reaches(ruler.place));
  for (const ruler of beside) {
    ruler.stayHome();
    if (placer.reaches(ruler.place)) placer.take(ruler, ruler);
  }
  const told = extentsOf(beside);
  const isChosen = chosenBy(selected ?? []);
  const shown: Ruler[] = [];
  for (const ruler of inner) {
    const isTold = ruler.alpha < 1 || told.has(ruler.extent);
    if (isTold && !isChosen(ruler)) ruler.makeWay(null);
    else if (ruler.alpha < 1) ruler.stayHome();
    else shown.push(ruler);
  }
  for (const ruler of shown) placer.take(ruler, ruler, false);
  const stays = (ruler: Ruler): boolean =>
    isChosen(ruler) || (!selected && ruler instanceof RulerMetal && !isPart(ruler.host, PartCode.LEAF));
  for (const ruler of shown) placer.place(ruler, stays(ruler));
  for (const ruler of inner) if (ruler instanceof RulerArc) placer.place(ruler.infoTxt);
}

function isInside(ruler: Ruler, { bottom, left, right, top }: Rectangle): boolean {
  if (!(ruler instanceof RulerEdge)) return ruler instanceof RulerMetal || ruler instanceof RulerArc;
  return ruler.axis === 'x' ? ruler.row > top && ruler.row < bottom : ruler.row > left && ruler.row < right;
}

/** What the visible ones among them measure. */
function extentsOf(rulers: readonly Ruler[]): ReadonlySet<string> {
  const edges = rulers.filter((ruler) => ruler instanceof RulerEdge);
  return new Set(edges.filter(({ data, visible }) => visible && data?.visible).map(({ extent }) => extent));
}

/** An item with the frame or corner post that it belongs to. */
const hostsOf = (item: object | null | undefined): object[] =>
  item ? [item, (item as { host?: object | null }).host ?? item] : [];

/** Tells whether a ruler is used, or belongs to something that is selected. */
function chosenBy(selected: readonly object[]): (ruler: Ruler) => boolean {
  const chosen = new Set(selected.flatMap((item) => ('rulerType' in item ? item : hostsOf(item))));
  return ({ data, isInUse }) => {
    const record = data as RulerData | null;
    return isInUse || chosen.has(record!) || hostsOf(record?.host).some((host) => chosen.has(host));
  };
}
