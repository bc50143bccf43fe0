import { MaterialUtil } from '@edit/catalog/materials/MaterialUtil';
import { link, record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { MathUtil } from '@edit/geometry/MathUtil';
import { BudgetAccessLenData } from './BudgetAccessLenData';

const NO_COLOUR = '光身料';

/** A line of a profile bar. */
export class BudgetSectionData extends record(BudgetAccessLenData, {
  /** Colours of the indoor and the outdoor face. */
  materialAID: text('materialAID'),
  materialA: link('materialAID', (id) => MaterialUtil.retrieveData(id)),
  materialBID: text('materialBID'),
  materialB: link('materialBID', (id) => MaterialUtil.retrieveData(id)),
}) {
  /** The members of a combined profile. */
  declare children: readonly BudgetSectionData[] | null;

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    this.readChildren();
  }

  protected override cloneAttributes(target: this): this {
    super.cloneAttributes(target);
    target.readChildren();
    return target;
  }

  private readChildren(): void {
    const lines = [this.data.children ?? []].flat() as JsonMap[];
    this.children = lines.length ? lines.map((line) => new BudgetSectionData(line)) : null;
  }

  /** In words; one that was written by hand counts before those of the profile. */
  get color(): string {
    const stored = this.getProperty('color') as string;
    const { materialA, materialB, profile } = this;
    if (stored || !profile) return stored;
    const names = [materialA, ...(profile.group ? [materialB] : [])].map((colour) => colour?.label ?? NO_COLOUR);
    return names.join('-');
  }

  set color(value: string) {
    this.setProperty('color', value);
  }

  /** In kg. */
  get heavy(): number {
    return MathUtil.float((this.kgpm * this.finalSize * this.count) / 1000, 2);
  }

  override toJSONObject(): JsonMap {
    const { kgpm, thickness, heavy, color, children } = this;
    const { children: stored, ...json } = super.toJSONObject();
    const lines = children?.map((line) => line.toJSONObject()) ?? [];
    // A single line stands alone, unless it was read from a list.
    const written = lines.length === 1 && !Array.isArray(stored) ? lines[0] : lines;
    return { ...json, kgmp: kgpm, thickness, heavy, color, ...(lines.length && { children: written }) };
  }
}
