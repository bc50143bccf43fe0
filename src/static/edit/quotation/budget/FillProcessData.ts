import type { LayoutEdge } from '@edit/document/graph/LayoutData';
import { BaseData } from '@edit/framework/records/BaseData';
import { list, record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { FillUtil } from '@edit/planview/FillUtil';

/** What the glass workshop needs for a pane that is no plain rectangle. Lengths in mm, y upward. */
export class FillProcessData extends record(BaseData, {
  edges: list<LayoutEdge>('edges'),
  holeInfos: list<JsonMap>('holeInfos'),
  coords: text('coords', 'a3d'),
  /** Number of the sash. */
  fanBale: text('fanBale'),
}) {
  /** Under a bent frame a plain rectangle is drawn, too. It isn't stored. */
  declare force: boolean;
  declare private drawn: string | null | undefined;

  constructor(raw?: object | string | null) {
    super(raw, 'process');
  }

  protected override __initProp(): void {
    super.__initProp();
    this.force ??= false;
    this.drawn = undefined;
  }

  /** The drawing, as the address of a picture. It is made when it is first asked for. */
  get image(): string | null {
    const { edges, fanBale, force, holeInfos } = this;
    this.drawn ??= edges.length < 2 ? null : FillUtil.drawProcess(edges, fanBale, 500, 500, holeInfos, force);
    return this.drawn;
  }
}
