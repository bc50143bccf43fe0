import { boundsOf } from '../../demo/painter/outlines';
import { panesOf, type PlanFile } from '../../demo/painter/planPicture';

interface TextEntry {
  readonly label?: string;
  /** Its middle, in mm. */
  readonly x: number;
  readonly y: number;
}

export interface Written {
  readonly resources?: {
    readonly texts?: readonly TextEntry[];
    /** Of the catalog or the user, on sashes. */
    readonly leafTexts?: readonly TextEntry[];
  };
}

/** What is written on a drawing. */
export interface Note {
  readonly text: string;
  /** Number of the pane that it stands on, where there are several. */
  readonly pane?: string;
}

export function readNotes(drawing: PlanFile & Written): Note[] {
  const { leafTexts = [], texts = [] } = drawing.resources ?? {};
  const panes = panesOf({ ...drawing, hosts: undefined });
  const shown = new Set(panesOf(drawing).map(({ name }) => name));
  return [...texts, ...leafTexts].flatMap(({ label, x, y }) => {
    const text = String(label ?? '')
      .replaceAll('&plus;', '+')
      .replaceAll(/\s+/g, ' ')
      .trim();
    const pane = panes.find(({ outline }) => {
      const { bottom, left, right, top } = boundsOf(outline);
      return x >= left && x <= right && y >= top && y <= bottom;
    });
    // A line of an order may have just some of the frames.
    if (!text || (pane && !shown.has(pane.name))) return [];
    return { text, ...(pane && shown.size > 1 && { pane: pane.name }) };
  });
}
