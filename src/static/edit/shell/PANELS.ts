/*
 * Lists how each panel gets onto the page: as a component imported along with this module, as a
 * bare loader, or as an object with a loader and extra rules. The last two forms are what
 * LatePanel takes. Until the component arrives, it keeps the last call of each operation for
 * repetition, returns what stands in answers, and asks for the load on setVisible(true) or an
 * operation named in opens or readies. The Late type makes answers compulsory for a panel with
 * operations that return something or values that are kept.
 */
import type { Panels } from '@edit/framework/registries/Panels';
import Draw from '@edit/dialogs/drawing/Draw.vue';
import FreeStick from '@edit/dialogs/drawing/FreeStick.vue';
import type { Component } from 'vue';
import type { Late } from './LatePanel';
import CVTextInput from './panels/CVTextInput.vue';
import LoadingView from './panels/LoadingView.vue';
import Menu from './panels/Menu.vue';
import Navigator from './panels/Navigator.vue';
import NoticeQueue from './panels/NoticeQueue.vue';
import OrderMainPanel from './panels/OrderMainPanel.vue';
import PropertyPanel from './panels/PropertyPanel';
import ShortcutItem from './panels/ShortcutItem.vue';
import ToolBar from './panels/ToolBar.vue';

/** Until the panel has come, there are no pieces to show. */
const NO_RAILS = { resetView() {}, updateFan() {}, updatePropertyView() {} };

/**
 * The panels of the design view by the name that controllers know them by. What is always on the page is a component, and
 * so are the small ones that end a mode; dialogs have a loader and come when they are first opened. One line each, sorted.
 */
export const PANELS: { readonly [K in keyof Panels]?: Component | Late<Panels[K]> } = {
  // With a bare loader only setVisible(true) starts the load. Other calls before that are kept for
  // the component but fetch nothing, and neither does setVisible(false).
  addOption: () => import('@edit/dialogs/placement/AddOptionPanel.vue'),
  budget: () => import('@edit/dialogs/quotation/BudgetPanel.vue'),
  cross: () => import('@edit/dialogs/drawing/CrossView.vue'),
  customer: () => import('@edit/dialogs/people/CustomerList.vue'),
  dealer: () => import('@edit/dialogs/people/DealerList.vue'),
  debug: () => import('@edit/dialogs/settings/DebugPanel.vue'),
  desinger3D: {
    // Calling prepare fetches the component without the user waiting for it. Until it is there,
    // getModel() returns null, which callers have to handle.
    load: () => import('./panels/Desinger3D.vue'),
    readies: ['prepare'],
    answers: { getModel: () => null },
  },
  // The path stands as a literal inside import(), which lets a bundler split the dialog into a
  // chunk of its own.
  discount: () => import('@edit/dialogs/quotation/DiscountPanel.vue'),
  drawView: Draw,
  elevationArc: () => import('@edit/dialogs/ElevationArcPanel.vue'),
  fillProcess: () => import('@edit/dialogs/quotation/FillProcessView.vue'),
  frameFreeChange: () => import('@edit/dialogs/drawing/FrameFreeChange.vue'),
  freeStick: FreeStick,
  glassHole: () => import('@edit/dialogs/GlassHolePanel.vue'),
  input: CVTextInput,
  loading: LoadingView,
  markImage: () => import('@edit/dialogs/MarkImage.vue'),
  menu: Menu,
  modeling: () => import('@edit/dialogs/library/Produce.vue'),
  modelingDetail: () => import('@edit/dialogs/library/ModelingDetail.vue'),
  modelingSave: () => import('@edit/dialogs/plans/ModelSavePanel.vue'),
  myProject: () => import('@edit/dialogs/plans/MyProjectPanel.vue'),
  navigator: Navigator,
  notice: NoticeQueue,
  order: () => import('@edit/dialogs/orders/OrderPanel.vue'),
  orderMain: OrderMainPanel,
  orderManager: { load: () => import('@edit/dialogs/orders/OrderManager.vue'), answers: { search: {} } },
  // Needs no answers, unlike orderManager and orderResult beside it. If it gained an operation
  // with a result, the compiler would demand the object form.
  orderOption: () => import('@edit/dialogs/orders/OrderOption.vue'),
  orderResult: { load: () => import('@edit/dialogs/orders/OrderResult.vue'), answers: { newPlan: false } },
  orderToEdit: () => import('@edit/dialogs/orders/OrderToEdit.vue'),
  planform: () => import('@edit/dialogs/PlanformView.vue'),
  pocketPanel: () => import('@edit/dialogs/PocketPanel.vue'),
  previewImage: { load: () => import('./panels/PreviewImage.vue'), opens: ['showImage'] },
  price: () => import('@edit/dialogs/quotation/PricePanel.vue'),
  priceItemERP: () => import('@edit/dialogs/quotation/PriceItemPanelERP.vue'),
  process: () => import('@edit/dialogs/quotation/ProcessView.vue'),
  project: () => import('@edit/dialogs/plans/ProjectPanel.vue'),
  propCorner: { load: () => import('@edit/dialogs/PropCorner.vue'), opens: ['openView'] },
  property: PropertyPanel,
  resColors: () => import('@edit/dialogs/materials/ResourceColors.vue'),
  rail: {
    // Here play opens the panel just as setVisible(true) does. Before the component arrives,
    // isOpen() gives false and getPropertyFillRail() gives NO_RAILS, so a call such as
    // getPropertyFillRail().resetView() does nothing instead of failing.
    load: () => import('@edit/dialogs/rails/RailPanel.vue'),
    opens: ['play'],
    answers: { isOpen: () => false, getPropertyFillRail: () => NO_RAILS },
  },
  resFills: () => import('@edit/dialogs/materials/ResourceFills.vue'),
  resMetals: () => import('@edit/dialogs/materials/ResourceMetals.vue'),
  sapwoodTip: () => import('@edit/dialogs/materials/SapwoodTip.vue'),
  saveModelSuccess: { load: () => import('@edit/dialogs/plans/SaveModelSuccess.vue'), opens: ['createCode'] },
  setting: () => import('@edit/dialogs/settings/SettingPanel.vue'),
  shortcut: ShortcutItem,
  stickEquipartition: () => import('@edit/dialogs/StickEquipartitionPanel.vue'),
  textSketch: { load: () => import('@edit/dialogs/TextSketch.vue'), answers: { finish: () => false } },
  toolBar: ToolBar,
  wallOption: () => import('@edit/dialogs/placement/WallOptionPanel.vue'),
  // The keys of the map are optional, so a name in Panels may lack an entry and a lookup can give
  // undefined.
  yarns: () => import('@edit/dialogs/materials/ResourceYarns.vue'),
};
