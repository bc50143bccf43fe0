import { BoxIndex } from '@edit/geometry/plane/BoxIndex';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { RectangleUtil } from '@edit/geometry/plane/RectangleUtil';
import type { Ruler } from './Ruler';
import { RulerEdge } from './RulerEdge';
import { RulerOutline } from './RulerOutline';
import { spreadLabels } from './spreadLabels';

interface Place {
  /** Edge rulers whose dimension lines lie in one line share a row. */
  readonly row: string | null;
  line: Rectangle | null;
  labels: readonly Rectangle[];
}

/** Where rulers and their labels stand. Only what is entered anew is worked out anew, and what shares its row. */
export class RulerPlaces {
  private readonly filed = new BoxIndex();
  /** Rulers whose lines have changed since `lines` was read last. */
  private readonly unfiled = new Set<Ruler>();
  readonly labels = new BoxIndex();
  private readonly places = new Map<Ruler, Place>();
  private readonly rows = new Map<string, Set<RulerEdge>>();
  private readonly outlines = new Set<RulerOutline>();
  /** Rulers whose labels are to be placed. */
  private readonly due = new Set<Ruler>();

  /** Few designs have labels beside them that ask where lines run. */
  get lines(): BoxIndex {
    for (const ruler of this.unfiled) {
      const { box } = ruler;
      if (!RectangleUtil.validate(box)) continue;
      this.places.get(ruler)!.line = box;
      this.filed.add(box);
    }
    this.unfiled.clear();
    return this.filed;
  }

  /** Also after it has been drawn anew. */
  enter(ruler: Ruler): void {
    this.leave(ruler);
    const row = ruler instanceof RulerEdge ? this.enterRow(ruler) : null;
    if (ruler instanceof RulerOutline) this.outlines.add(ruler);
    if (ruler.visible) this.unfiled.add(ruler);
    this.places.set(ruler, { row, line: null, labels: [] });
    this.due.add(ruler);
  }

  leave(ruler: Ruler): void {
    const place = this.places.get(ruler);
    if (!place) return;
    const { row, line, labels } = place;
    if (line) this.filed.delete(line);
    this.unfiled.delete(ruler);
    for (const label of labels) this.labels.delete(label);
    if (row) this.leaveRow(row, ruler as RulerEdge);
    this.outlines.delete(ruler as RulerOutline);
    this.places.delete(ruler);
    this.due.delete(ruler);
  }

  private enterRow(ruler: RulerEdge): string {
    const name = `${ruler.axis}${Math.round(ruler.row)}`;
    const row = this.rows.get(name);
    if (row) row.add(ruler);
    else this.rows.set(name, new Set([ruler]));
    return name;
  }

  private leaveRow(name: string, ruler: RulerEdge): void {
    const row = this.rows.get(name)!;
    row.delete(ruler);
    for (const other of row) this.due.add(other);
    if (!row.size) this.rows.delete(name);
  }

  /**
   * Moves labels aside that would cover each other, as those of narrow parts do from afar.
   * @param all also of rulers that haven't been entered since; their texts have another size
   */
  spread(all = false): void {
    const rulers = all ? [...this.places.keys()] : [...this.due];
    this.due.clear();
    const rows = new Set(rulers.map((ruler) => this.places.get(ruler)!.row));
    const moved = new Set(rulers);
    for (const row of rows) if (row) for (const ruler of spreadRow(this.rows.get(row)!)) moved.add(ruler);
    if (this.outlines.size) {
      const others = [...this.places.keys()].filter((ruler) => !(ruler instanceof RulerOutline));
      const labels = others.map((ruler) => ruler.labelBox);
      for (const ruler of this.outlines) {
        ruler.avoid(labels);
        moved.add(ruler);
      }
    }
    for (const ruler of moved) this.fileLabels(ruler);
  }

  private fileLabels(ruler: Ruler): void {
    const place = this.places.get(ruler)!;
    for (const label of place.labels) this.labels.delete(label);
    place.labels = ruler.labelBoxes;
    for (const label of place.labels) this.labels.add(label);
  }
}

/** Of rulers at one place the older one comes first, in whichever order they were drawn. */
function spreadRow(row: Iterable<RulerEdge>): readonly RulerEdge[] {
  const rulers = [...row].sort((a, b) => a.labelHome - b.labelHome || a.uid - b.uid);
  const places = spreadLabels(rulers.map((ruler) => ({ middle: ruler.labelHome, width: ruler.labelLength })));
  rulers.forEach((ruler, i) => ruler.placeLabel(places[i]!));
  return rulers;
}
