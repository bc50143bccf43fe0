import type { PointLike } from '@edit/geometry/plane/Point';
import type { Material } from 'three';
import type { ModelingData } from '@edit/catalog/products/ModelingData';
import type { Module } from '@edit/codes/kinds';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { PartData } from '@edit/document/parts/PartData';
import type { PriceItemData } from '@edit/document/plan/PriceItemData';
import type { D3ProjectModel } from '@edit/model3d/scene/D3ProjectModel';
import type { Face } from '@edit/planview/barFaces';
import type { CrossCutData } from '@edit/planview/CrossCutData';
import type { BudgetAccessLenData } from '@edit/quotation/budget/BudgetAccessLenData';
import type { BudgetSectionData } from '@edit/quotation/budget/BudgetSectionData';
import type { RulersView } from '@edit/views/rulers/RulersView';
import type { StickFanLeafView } from '@edit/views/sashBars/StickFanLeafView';
import type { AlertPanel } from './panels/AlertPanel';
import type { BudgetPanel } from './panels/BudgetPanel';
import type { FillsPanel } from './panels/FillsPanel';
import type { LibraryPanel } from './panels/LibraryPanel';
import type { LineEditor } from './panels/LineEditor';
import type { MenuPanel } from './panels/MenuPanel';
import type { ModelSavePanel } from './panels/ModelSavePanel';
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
import type { TextSketchPanel } from './panels/TextSketchPanel';
import type { TipPanel } from './panels/TipPanel';
import type { ToolBarPanel } from './panels/ToolBarPanel';
import type { SketchCanvas } from './SketchCanvas';

/**
 * What controllers and commands ask of the page's panels and main views, by name. A new operation is added here first,
 * and the compiler then asks the panel's component for it. One line each, sorted; what is longer has a file in
 * `panels/`. The components stand in `shell/PANELS.ts` and `shell/pages/Home.vue`, and the canvas sets `assist`,
 * `scaler` and `sketch` itself, again when it is rebuilt.
 */
export interface Panels extends MissingPanels {
  addOption: PlacementPanel & { setFrameState(state: string): void };
  assist: { readonly rulers: RulersView };
  budget: BudgetPanel;
  cross: Panel & { setData(cut: CrossCutData): void };
  customer: Panel & {
    setData(rows: readonly object[] | null): void;
    /** @param name of the customers to be shown; empty for all, or those that the user has searched for here */
    seek(name: string): void;
  };
  cvalert: AlertPanel;
  dealer: Panel & { setData(rows: readonly object[] | null): void };
  debug: Panel & { push(text: string): void };
  desinger3D: Panel & {
    /** Sets up the stage before it is shown. @param surfaces that most models have */
    prepare(surfaces: readonly Material[]): void;
    addModel(model: D3ProjectModel): void;
    getModel(): D3ProjectModel | null;
    clearImage(): void;
    /** Back to the drawing, with the colours that were tried if the user wants them. */
    leave(): void;
    exit(): void;
  };
  discount: Panel & { setData(line: PriceItemData | null, state: string): void };
  drawView: Panel;
  elevationArc: Panel & { initData(frame: PartFrameData): void };
  fillProcess: Panel & { setImg(image: string | null): void };
  frameFreeChange: Panel & { setData(side: { readonly length: number; readonly angle: number }): void };
  freeStick: Panel;
  glassHole: Panel & { updateView(glass: PartGlassData | null, chooseTab?: boolean): void };
  /** @param place of what is asked for, in px of the window: it stays in sight */
  input: Panel & { setNumber(text: string, answer: (value: number | null) => void, place?: PointLike): void };
  loading: Panel & {
    /** @param giveUp ends the work; the user is offered it when that takes long */
    setContent(text: string, giveUp?: (() => void) | null): void;
  };
  markImage: Panel;
  menu: MenuPanel;
  modeling: LibraryPanel;
  modelingDetail: Panel & { setData(model: ModelingData | null): void };
  modelingSave: ModelSavePanel;
  myProject: Panel & { setListData(isLost?: boolean): void };
  navigator: NavigatorPanel;
  netStatus: { update(milliseconds: number, color: string): void };
  notice: NoticePanel;
  order: OrderPanel;
  orderMain: OrderMainPanel;
  orderManager: OrderManagerPanel;
  orderOption: Panel;
  orderResult: OrderResultPanel;
  orderToEdit: Panel & { setCustomerData(): void };
  planform: Panel & { clear(): void; update(): void };
  pocketPanel: Panel;
  previewImage: Panel & { showImage(address: string): void };
  price: Panel & { updateData(): void };
  priceItemERP: Panel & { setData(line: PriceItemData, state: string): void };
  process: Panel & { setCode(text: string): void; setData(draw: ((face: Face) => string) | null): void };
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
  resColors: Panel & { setData(part: Module | null): void };
  resFills: FillsPanel;
  resMetals: Panel & { setData(part: PartData | null): void };
  sapwoodTip: TipPanel;
  saveModelSuccess: Panel & { createCode(base: string, glb: string, ids: string, link: string): void };
  scaler: ScalerView;
  setting: Panel;
  shortcut: ShortcutPanel;
  sketch: SketchCanvas;
  stickEquipartition: Panel & { resetView(): void };
  textSketch: TextSketchPanel;
  toolBar: ToolBarPanel;
  wallOption: PlacementPanel;
  yarns: Panel;
}

/** The page has no panels of these names, so that they are never found. */
interface MissingPanels {
  bpPanel: Panel;
  designer: Panel;
  drawFreeInput: Panel;
  freeze: Panel;
  guild: Panel;
  modelingSaveResult: Panel;
  otherAdd: LineEditor<BudgetAccessLenData>;
  pocket: Panel;
  popuVague: Panel;
  priceItemCVN: Panel;
  resProfiles: Panel;
  rightView: Panel;
  rulerBaselabel: Panel;
  saveTip: Panel;
  sectionAdd: LineEditor<BudgetSectionData>;
  sectionSelector: Panel & { panel: Panels['sectionAdd' | 'otherAdd'] | null };
  sticnFan: Panel & { readonly leafView: StickFanLeafView };
  swSketch: Panel;
}
