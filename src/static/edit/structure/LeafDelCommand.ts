import { AreaUtil } from '@edit/calculation/graph/AreaUtil';
import { EdgeUtil } from '@edit/calculation/graph/EdgeUtil';
import { PartCode } from '@edit/document/codes/PartCode';
import type { AreaData } from '@edit/document/graph/AreaData';
import { VertexUtil } from '@edit/document/graph/VertexUtil';
import { childrenOf } from '@edit/document/parts/kinds';
import type { PartFanData } from '@edit/document/parts/PartFanData';
import type { PartLeafData } from '@edit/document/parts/PartLeafData';
import { PartUtil } from '@edit/document/registry/PartUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';

/** Takes a leaf out of its opening, with all that is there because of it. */
export class LeafDelCommand extends DWCommand {
  /** @param update false when the caller has the design drawn anew */
  constructor(
    readonly leaf: PartLeafData,
    readonly update = true,
  ) {
    super();
  }

  override get available(): boolean {
    return this.leaf.area !== null;
  }

  override processExecute(): void {
    const { leaf, logics } = this;
    const { area, frame } = leaf;
    const fans = childrenOf(leaf, PartCode.FAN);
    this.removeTexts(fans);
    for (const fan of fans) removeStickFanArea(fan);
    PartUtil.removeData(leaf);
    removeOpenings(area!);
    frame?.rulerLeafH.delete(leaf.id);
    frame?.rulerLeafV.delete(leaf.id);

    logics.select.disselect();
    if (this.update) return logics.project.updateDesign();
    logics.project.invalidateDesign();
  }

  private removeTexts(fans: readonly PartFanData[]): void {
    const { text } = this.logics;
    const remark = text.getLeaf(this.leaf);
    if (remark) text.removeLeaf(remark);
    const fills = fans.flatMap((fan) => childrenOf(fan, PartUtil.FILLS));
    const names = fills.map((fill) => text.getGlasses(fill));
    text.removeGlasses(names.filter((name) => name !== null));
    text.removeFillRails(text.getFillRails(fans.flatMap((fan) => fan.fillRails ?? [])));
  }
}

/** The mullions in a sash go with its parts; their edges divide this area. */
function removeStickFanArea(fan: PartFanData): void {
  if (!fan.areaStickFan) return;
  for (const edge of AreaUtil.retrieveAllEdges(fan.areaStickFan)) EdgeUtil.removeData(edge);
  AreaUtil.removeAreaStickFan(fan);
}

/** Makes one opening of a divided leaf's area again. */
function removeOpenings(area: AreaData): void {
  for (const opening of area.children ?? []) {
    AreaUtil.removeData(opening, true, false, true);
    for (const vertex of opening.vertexes) if (vertex.leaf) VertexUtil.removeData(vertex);
  }
  for (const line of area.splits) EdgeUtil.removeData(line);
  area.splits = [];
}
