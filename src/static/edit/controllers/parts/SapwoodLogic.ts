import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Edge materials. */
export class SapwoodLogic extends DWLogic {
  /** Marks the edges that lack edge materials. */
  showSapwoodTips(): void {
    const { config, logics, plan } = this;
    logics.edge.clearTips();
    for (const edge of plan?.edges.toArray() ?? [])
      if (config.editSapwood || edge.sapwoods.hasEmpty) logics.edge.analyzeEdge(edge);
  }

  /** @param tip the mark that was pressed */
  displayTip(show: boolean, tip: object | null = null): void {
    this.notBuilt('displayTip');
  }

  displayView(show: boolean): void {
    this.notBuilt('displayView');
  }
}
