import { record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { positionIndex } from '../positionIndex';
import { TemplateSectionData } from './TemplateSectionData';

/** A bar at one side of its host. */
export class TemplatePositionData extends record(TemplateSectionData, {
  /** "K_2": a letter for the host (K frame, T mullion, S sash), "_" and the edge. */
  position: text('position'),
}) {
  static override readonly interfaces: readonly string[] = ['IPosition'];

  override get index(): number {
    return positionIndex(this.position);
  }

  override copyProperties(raw: JsonMap): void {
    super.copyProperties(raw);
    this.copy(raw, 'position');
  }
}
