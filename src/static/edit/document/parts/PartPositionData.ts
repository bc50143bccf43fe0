import { positionIndex } from '@edit/catalog/templates/positionIndex';
import type { TemplatePartData } from '@edit/catalog/templates/TemplatePartData';
import { TemplateUtil } from '@edit/catalog/templates/TemplateUtil';
import { record, text } from '@edit/framework/records/record';
import { PartSectionData } from './PartSectionData';

/** A bar at a numbered place of its host. */
export class PartPositionData extends record(PartSectionData, {
  /** A letter for the host ("K" frame, "S" sash, "T" mullion), "_" and the number of the edge: "K_2". */
  position: text('position'),
}) {
  static override readonly interfaces: readonly string[] = ['IPosition'];

  get index(): number {
    return positionIndex(this.position.trim());
  }

  /** The index, or without a position that of the edge. */
  get positionIndex(): number {
    return this.position ? this.index : (this.edge?.index ?? 0);
  }

  protected override findTemplate(): TemplatePartData | null {
    return TemplateUtil.retrieveData(this.scheme, this.code, this.number, this.track, this.position);
  }

  override propertiesToString(): string[] {
    const texts = super.propertiesToString();
    return [...texts.slice(0, -1), `位置:${this.position}`, ...texts.slice(-1)];
  }
}
