import type { D3ProjectModel } from '@edit/model3d/scene/D3ProjectModel';
import type { PartCornerData } from '@edit/document/parts/PartCornerData';
import type { RulersView } from '@edit/views/rulers/RulersView';
import type { AlertPanel } from './panels/AlertPanel';
import type { LibraryPanel } from './panels/LibraryPanel';
import type { NavigatorPanel } from './panels/NavigatorPanel';
import type { NoticePanel } from './panels/NoticePanel';
import type { OrderMainPanel, OrderManagerPanel, OrderPanel } from './panels/OrderPanels';
import type { OrderResultPanel } from './panels/OrderResultPanel';
import type { Panel } from './panels/Panel';
import type { PlacementPanel } from './panels/PlacementPanel';
import type { PropertyPanel } from './panels/PropertyPanel';
import type { RailPanel } from './panels/RailPanel';
import type { ScalerView } from './panels/ScalerView';
import type { ShortcutPanel } from './panels/ShortcutPanel';
import type { ToolBarPanel } from './panels/ToolBarPanel';
import type { SketchCanvas } from './SketchCanvas';

/**
 * What controllers and commands ask of the page's panels and main views, by name. Whoever first needs an operation adds
 * it here, and the compiler asks the panel's component for it. One line each, sorted; what is longer has a file in
 * `panels/`. The canvas sets `assist`, `scaler` and `sketch` itself, and again when it is rebuilt.
 */
export interface Panels {
  addOption: PlacementPanel & { setFrameState(state: string): void };
  assist: { readonly rulers: RulersView };
  bpPanel: Panel;
  budget: Panel;
  cross: Panel;
  customer: Panel & { setData(rows: readonly object[]): void };
  cvalert: AlertPanel;
  dealer: Panel & { setData(rows: readonly object[]): void };
  debug: { push(text: string): void };
  designer: Panel;
  desinger3D: Panel & {
    addModel(model: D3ProjectModel): void;
    getModel(): D3ProjectModel | null;
    clearImage(): void;
    exit(): void;
  };
  discount: Panel;
  drawFreeInput: Panel;
  drawView: Panel;
  elevationArc: Panel;
  fillProcess: Panel;
  frameFreeChange: Panel;
  freeStick: Panel;
  freeze: Panel;
  glassHole: Panel;
  guild: Panel;
  input: Panel;
  loading: Panel & { setContent(text: string): void };
  markImage: Panel;
  menu: Panel & { mouseChildren: boolean; updateState(): void };
  modeling: LibraryPanel;
  modelingDetail: Panel;
  modelingSave: Panel;
  modelingSaveResult: Panel;
  myProject: Panel & { setListData(): void };
  navigator: NavigatorPanel;
  netStatus: { update(milliseconds: number, color: string): void };
  notice: NoticePanel;
  order: OrderPanel;
  orderMain: OrderMainPanel;
  orderManager: OrderManagerPanel;
  orderOption: Panel;
  orderResult: OrderResultPanel;
  orderToEdit: Panel & { setCustomerData(): void };
  otherAdd: Panel;
  planform: Panel & { clear(): void; update(): void };
  pocket: Panel;
  pocketPanel: Panel;
  popuVague: Panel;
  previewImage: Panel & { showImage(address: string): void };
  price: Panel & { updateData(): void };
  priceItemCVN: Panel;
  priceItemERP: Panel;
  process: Panel;
  project: Panel & {
    resetData(): void;
    setCustomerData(): void;
    resetCustomerAddress(): void;
    setDealerData(): void;
  };
  prompt: { setContent(text: string): void };
  propCorner: Panel & { openView(target: { readonly corner: PartCornerData }): void };
  property: PropertyPanel;
  rail: RailPanel;
  resColors: Panel;
  resFills: Panel;
  resMetals: Panel;
  resProfiles: Panel;
  rightView: Panel;
  rulerBaselabel: Panel;
  saveModelSuccess: Panel & { createCode(base: string, glb: string, ids: string, link: string): void };
  saveTip: Panel;
  scaler: ScalerView;
  sectionAdd: Panel;
  sectionSelector: Panel;
  setting: Panel;
  shortcut: ShortcutPanel;
  sketch: SketchCanvas;
  stickEquipartition: Panel & { resetView(): void };
  sticnFan: Panel;
  swSketch: Panel;
  textSketch: Panel;
  toolBar: ToolBarPanel;
  wallOption: PlacementPanel;
}
