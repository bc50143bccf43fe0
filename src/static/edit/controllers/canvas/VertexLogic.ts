import type { VertexData } from '@edit/document/graph/VertexData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { showViews } from './showViews';
import type { Press } from '@edit/views/base/Drag';

/** What can be changed by handles: they know the part or area that they were made for. */
interface Handled {
  readonly id: string;
  readonly parent: { readonly id: string } | null;
  readonly area: { readonly id: string } | null;
}

/** The handles on corners of frames and ends of corner posts. */
export class VertexLogic extends DWLogic {
  /** Shows the handles of the plan as it is. @param changed those to draw anew, by default all */
  updateVertices(changed?: readonly VertexData[]): void {
    const layer = this.views.sketch?.vertices;
    const { plan } = this;
    if (!layer || !plan) return;
    showViews(layer, plan.vertexes.toArray(), changed);
    this.changeVertexViewShow();
  }

  /** Of the handles there are, those of the selected part show. */
  changeVertexViewShow(part = this.config.select.selectedItems[0] as Partial<Handled> | undefined): void {
    const owners = [part?.id, part?.parent?.id, part?.area?.id];
    for (const { data, view, visible } of this.plan?.vertexes.toArray() ?? [])
      if (view) (view as { visible: boolean }).visible = visible && owners.includes(data.typeID as string);
  }

  /** Lets a corner follow the pointer. */
  drag(handle: object, press: Press): void {
    this.notBuilt('drag');
  }
}
