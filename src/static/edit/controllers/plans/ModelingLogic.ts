import type { BomData } from '@edit/catalog/products/BomData';
import type { ProductData } from '@edit/catalog/products/ProductData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { ModelingCreateProjectCommand } from '@edit/workflow/ModelingCreateProjectCommand';
import { LibraryFlow } from './LibraryFlow';

/** The window library, from which new plans start. */
export class ModelingLogic extends DWLogic {
  /** A `LibraryFlow`. */
  private fromType: number = LibraryFlow.START;
  private clearOrder = false;

  /** @param clearOrder whether a plan that is then started leaves the open order */
  displayView(visible: boolean, fromType: number = LibraryFlow.START, clearOrder = true): void {
    this.logics.design.displayView(this.views.modeling, visible);
    if (visible) this.setFlowState(fromType, clearOrder);
  }

  /**
   * The same panel, to choose a brand, series and product only.
   * @param state what the choice is for: "design" for new parts, "selectShortcut" for the selected frame
   */
  displayBPPanel(visible: boolean, state = 'design'): void {
    this.logics.design.displayView(this.views.modeling, visible);
    if (visible) this.views.modeling?.changeState(state);
  }

  /** For a plan that is started without showing the library. */
  setFlowState(fromType: number, clearOrder: boolean): void {
    this.fromType = fromType;
    this.clearOrder = clearOrder;
  }

  /** Starts an empty plan for the chosen product. */
  create(): void {
    const { modeling } = this.config;
    modeling.data = modeling.empty;
    this.execute(new ModelingCreateProjectCommand(modeling.data, this.fromType, this.clearOrder));
  }

  chooseProduct(product: ProductData, reload = true): void {
    this.notBuilt('chooseProduct');
  }

  /** @param type 1 for the store's, 2 for the channel's, 4 for the favourites */
  changeBrandList(type: number): void {
    this.notBuilt('changeBrandList');
  }

  /** Marks the chosen brand, series and product in the panel. */
  checkBSPSelect(): void {
    this.notBuilt('checkBSPSelect');
  }

  /** Goes back to the product that was chosen before the panel was opened. */
  restoreSelect(): void {
    this.notBuilt('restoreSelect');
  }

  /** Leaves the library to where it was opened from. */
  close(): void {
    this.notBuilt('close');
  }

  /** Loads what the chosen series still lacks. */
  download(): void {
    this.notBuilt('download');
  }

  /** Marks a series as a favourite, or no longer. */
  collectBom(series: BomData, node: object): void {
    this.notBuilt('collectBom');
  }

  /** Stores the plan as a model of the library. */
  displaySave(visible: boolean, submit = false): void {
    this.notBuilt('displaySave');
  }

  updateModelingList(options: object | null = null): void {
    this.notBuilt('updateModelingList');
  }
}
