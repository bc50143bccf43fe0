import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import { PartPropertyChangeCommand } from '../parts/PartPropertyChangeCommand';

/** Lets the calculation keep the sashes of a leaf equally wide, or leaves their widths to the user. */
export class LeafOptimizeChangeCommand extends PartPropertyChangeCommand<PartLeafData, 'optimizeEnabled'> {
  constructor(leaf: PartLeafData, value: boolean) {
    super(leaf, 'optimizeEnabled', value);
  }

  override processExecute(): void {
    super.processExecute();
    this.logics.ruler.updateRulers();
  }
}
