import type { SchemeLeafData } from '@edit/catalog/resources/SchemeLeafData';
import type { PartLeafData } from '@edit/document/parts/PartLeafData';
import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Leaves and their division into sashes. */
export class LeafLogic extends DWLogic {
  /** Lets the user fill openings with a design. */
  addLeaf(scheme: SchemeLeafData): void {
    this.notBuilt('addLeaf');
  }

  /** Ends it. */
  addCancel(): void {
    this.notBuilt('addCancel');
  }

  /** Fills every opening that the design fits. */
  addAllLeaf(scheme: SchemeLeafData): void {
    this.notBuilt('addAllLeaf');
  }

  /** Fills what is still open with the product's fixed light. */
  addbright(): void {
    this.notBuilt('addbright');
  }

  /** @param leaf by default the selected one */
  delLeaf(leaf: PartLeafData | null = null): void {
    this.notBuilt('delLeaf');
  }
}
