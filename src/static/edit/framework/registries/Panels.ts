import type { ProductData } from '@edit/catalog/products/ProductData';
import type { RulersView } from '@edit/views/rulers/RulersView';
import type { SketchCanvas } from './SketchCanvas';

/** Every panel of the page can be shown and hidden. */
export interface Panel {
  setVisible(visible: boolean): void;
}

/**
 * What controllers and commands ask of the page's panels and main views, by key. Whoever first needs an operation adds
 * it here, and the panel's component exposes it.
 */
export interface Panels {
  // The canvas. It sets these itself, and again when it is rebuilt.
  scaler: {
    /** Whether one pointer moves the sketch. */
    interactable: boolean;
    /** Two pointers zoom it: neither presses anything. */
    readonly isMultiplePointer?: boolean;
    readonly isScaling: boolean;
    /** The point of the sketch in the middle of the window. */
    readonly cenX: number;
    readonly cenY: number;
    centerTo(x: number, y: number, animated: boolean): void;
    /** Shows the whole drawing. */
    fixToCenter(animated: boolean): void;
  };
  sketch: SketchCanvas;
  assist: { readonly rulers: RulersView };

  // The page and what is always on it.
  loading: Panel & { setContent(text: string): void };
  menu: Panel & { mouseChildren: boolean; updateState(): void };
  toolBar: Panel & { mouseChildren: boolean; updateState(): void; setData(prints: readonly object[]): void };
  navigator: Panel & {
    /** The open tab; its type is a NavigatorListType. */
    readonly selectedItem: { readonly type: string };
    cleanSelected(): void;
    /** Shows a tab's list anew. */
    updateData(type: string): void;
    /** Names the product that parts are added from. */
    updateName(product: ProductData | null): void;
  };
  property: Panel & {
    mouseChildren: boolean;
    refresh(data?: unknown): void;
    restTab(): void;
    setData(data: unknown): void;
  };
  planform: Panel & { clear(): void; update(): void };
  setting: Panel;
  notice: Panel & { visible: boolean; currentState: string; setData(rows: readonly object[]): void };
  cvalert: { setContent(content: AlertContent): void };
  prompt: { setContent(text: string): void };
  netStatus: { update(milliseconds: number, color: string): void };
  debug: { push(text: string): void };

  // Dialogs.
  project: Panel & { resetData(): void; setDealerData(): void };
  order: Panel & { setDealerData(): void };
  price: Panel & { updateData(): void };
  budget: Panel;
  orderMain: Panel & { setData(order: object | null): void };
  saveModelSuccess: Panel;
  resColors: Panel;
  resMetals: Panel;
  resFills: Panel;
  customer: Panel & { setData(rows: readonly object[]): void };
  dealer: Panel & { setData(rows: readonly object[]): void };
  priceItemERP: Panel;
  addOption: Panel;
  wallOption: Panel;
  discount: Panel;
  desinger3D: Panel & { clearBackground(): void; free(): void };
  myProject: Panel & { setListData(): void };
  orderManager: Panel & { setListData(): void };
  shortcut: Panel & {
    readonly x: number;
    readonly y: number;
    readonly width: number;
    readonly height: number;
    setPosition(x: number, y: number): void;
    setData(menu: ShortcutMenu | null): void;
  };
  input: Panel;
  elevationArc: Panel;
  stickEquipartition: Panel;
  propCorner: Panel;
  orderToEdit: Panel;
  frameFreeChange: Panel;
  pocketPanel: Panel;
  orderOption: Panel;
  glassHole: Panel;
  orderResult: Panel & {
    /** "s0" asks whether each frame becomes an order of its own, "s1" waits for the new one. */
    setCurrentState(state: string): void;
    /** Whether the user goes on with another plan. */
    setNewPlan(newPlan: boolean): void;
  };
  rail: Panel & { isOpen(): boolean; getPropertyFillRail(): { updatePropertyView(): void } };
  fillProcess: Panel;
  textSketch: Panel;
  drawView: Panel;
  freeStick: Panel;
  markImage: Panel;
  previewImage: Panel & { showImage(address: string): void };
  modeling: Panel & { changeState(state: string): void };

  // Asked for here and there, but no page has them.
  designer: Panel;
  freeze: Panel;
  guild: Panel;
  bpPanel: Panel;
  cross: Panel;
  priceItemCVN: Panel;
  otherAdd: Panel;
  sectionAdd: Panel;
  sectionSelector: Panel;
  resProfiles: Panel;
  modelingSave: Panel;
  modelingSaveResult: Panel;
  process: Panel;
  sticnFan: Panel;
  pocket: Panel;
  rulerBaselabel: Panel;
  drawFreeInput: Panel;
  modelingDetail: Panel;
  swSketch: Panel;
  saveTip: Panel;
  popuVague: Panel;
  rightView: Panel;
}

/** What can be done with the part that was pressed. */
export interface ShortcutMenu {
  readonly menu: readonly ShortcutEntry[];
  readonly title?: string;
  /** @param parent the entry whose list was open */
  onClick(name: string, entry: ShortcutEntry | ShortcutChoice, parent?: ShortcutEntry): void;
}

export interface ShortcutEntry {
  readonly name: string;
  readonly sub?: {
    /** Open or not. */
    show: boolean;
    /** "img" for a list of pictures, else one of texts. */
    readonly node?: string;
    readonly children: readonly ShortcutChoice[];
  };
}

export interface ShortcutChoice {
  readonly name: string;
  readonly selected?: boolean;
  /** Address of the picture. */
  readonly img?: string;
}

export interface AlertButton {
  label: string;
  callback: ((data?: unknown) => void) | null;
  data?: unknown;
}

export interface AlertContent {
  title: string;
  msg: string;
  buttons: readonly AlertButton[];
}
