import type { PrintInfoListData } from '@edit/catalog/business/PrintInfoListData';
import type { SettingData } from '@edit/catalog/business/SettingData';
import type { HolderBomData } from '@edit/catalog/holders/HolderBomData';
import type { HolderBrandData } from '@edit/catalog/holders/HolderBrandData';
import type { HolderCityData } from '@edit/catalog/holders/HolderCityData';
import type { HolderCommunityData } from '@edit/catalog/holders/HolderCommunityData';
import type { HolderCustomerData } from '@edit/catalog/holders/HolderCustomerData';
import type { HolderDealerData } from '@edit/catalog/holders/HolderDealerData';
import type { HolderMaterialData } from '@edit/catalog/holders/HolderMaterialData';
import type { HolderMenuData } from '@edit/catalog/holders/HolderMenuData';
import type { HolderModelingData } from '@edit/catalog/holders/HolderModelingData';
import type { HolderNavigatorData } from '@edit/catalog/holders/HolderNavigatorData';
import type { HolderProductData } from '@edit/catalog/holders/HolderProductData';
import type { HolderProfileData } from '@edit/catalog/holders/HolderProfileData';
import type { HolderSapwoodData } from '@edit/catalog/holders/HolderSapwoodData';
import type { HolderSchemeData } from '@edit/catalog/holders/HolderSchemeData';
import type { HolderStoreData } from '@edit/catalog/holders/HolderStoreData';
import type { HolderTechnicsData } from '@edit/catalog/holders/HolderTechnicsData';
import type { NetStatusData } from '@edit/catalog/holders/NetStatusData';
import type { MaterialData } from '@edit/catalog/materials/MaterialData';
import type { SapwoodData } from '@edit/catalog/materials/SapwoodData';
import type { SchemeRailData } from '@edit/catalog/schemes/SchemeRailData';
import type { HolderOrderData } from '@edit/document/plan/HolderOrderData';
import type { HolderProjectData } from '@edit/document/plan/HolderProjectData';
import type { D3SceneData } from '@edit/model3d/D3SceneData';
import type { D3YunData } from '@edit/model3d/D3YunData';
import type { OrderListData } from '@edit/server/business/OrderListData';
import { KXObject } from '../core/KXObject';
import type { NoticeData } from '../messages/NoticeData';
import { RunMode } from './RunMode';
import type { SelectData } from './SelectData';
import type { VersionData } from './VersionData';

/** Sizes of the labels on screenshots. */
export interface FontSizes {
  sizeRuler: number;
  /** Remark of a whole sash. */
  sizeLeaf: number;
  sizeCorner: number;
  sizeMemo: number;
  /** Module number. */
  sizeBale: number;
  sizeGlass: number;
}

/** A measured wall opening that is drawn under the plan. */
export interface SiteOutline {
  /** The one with index 0 is the reference. */
  index: number;
  left: number;
  top: number;
  width: number;
  height: number;
}

/**
 * Configuration and state of the editor's session, reached as `config` by commands and controllers. The holders and
 * records come from start-up, so that this class knows theirs by type only.
 */
export class DWConfig extends KXObject {
  static instance: DWConfig;

  // --- session, servers and mode ---
  key: string | null = null;
  /** Base addresses, each ending with "/". */
  cvnHost: string | null = null;
  erpHost: string | null = null;
  /** Where an expired session of the ERP mode goes. */
  offical: string | null = null;
  userName = '';
  /** Plans of orders in any state may be saved. None until the session starts. */
  permission: boolean | null = null;
  runMode: string = RunMode.ERP;
  recRemark = '';
  /** How the editor is left: "net" closes the page that hosts it. */
  redirect: string | null = null;
  /** Kind of the ERP order that the plan came from: "1", "2" or "3". */
  orderType: string | null = null;
  version!: VersionData;

  // --- editor state ---
  /** The canvas host's renderer and its root container; none without a screen. */
  main: object | null = null;
  stage: object | null = null;
  /** The sketch, the plan in 3D, or a model of the window library in 3D. */
  editMode: 'editor' | 'preview' | 'modeling' = 'editor';
  /** False after a drag that moved something: the click that ends it must not select. */
  interactable = true;
  select!: SelectData;
  notices: NoticeData[] = [];
  netStatus!: NetStatusData;
  showGuild = true;
  /** The next new plan opens the window library, and resets this. */
  specalNew = false;
  screenShotMode = false;
  outLineDatas: SiteOutline[] = [];
  outLineData: SiteOutline | null = null;
  dataOffSetX = 0;
  dataOffSetY = 0;

  // --- preferences that the page's storage keeps ---
  maxHistoryLength = 10;
  savingPublishTip = true;
  shortKeyEnabled = true;
  successiveRuler = true;
  /** Which heights of hardware are measured: 0 from the sill, 1 from the floor, 2 both. */
  metalRulerMode = 0;
  reverseRuler = false;
  equipartitionRuler = true;
  fonts: FontSizes = { sizeRuler: 70, sizeLeaf: 35, sizeCorner: 40, sizeMemo: 50, sizeBale: 35, sizeGlass: 35 };

  // --- options of this session ---
  debug: boolean | null = null;
  /** Pieces that an arc is drawn with. */
  arcSegment = 20;
  /** Between the hatch lines of a screen. */
  sapYarn = 25;
  balconyWall = true;
  accessLen = true;
  publishLow = true;
  sectionQuality: 'high' | 'low' = 'high';
  sectionInside = false;
  /** Sill pieces in 3D: 0 none, 1 all, 2 and 3 leave out one kind each. */
  showSill = 0;
  createSill = true;
  autoSplit = false;
  setAllColors = true;
  setHV = true;
  shortcutDisplay = true;
  propertySimple = true;
  inherit = false;
  editSapwood = false;

  // --- catalog and open documents ---
  menu!: HolderMenuData;
  navigator!: HolderNavigatorData;
  order!: HolderOrderData;
  store!: HolderStoreData;
  brand!: HolderBrandData;
  bom!: HolderBomData;
  product!: HolderProductData;
  modeling!: HolderModelingData;
  scheme!: HolderSchemeData;
  /** The open plan is its `data`. */
  project!: HolderProjectData;
  city!: HolderCityData;
  community!: HolderCommunityData;
  customer!: HolderCustomerData;
  dealer!: HolderDealerData;
  profile!: HolderProfileData;
  material!: HolderMaterialData;
  technics!: HolderTechnicsData;
  sapwood!: HolderSapwoodData;
  /** The edge material being edited. */
  sapwoodData: SapwoodData | null = null;
  setting!: SettingData;
  orderList!: OrderListData;
  printList!: PrintInfoListData;
  rails: SchemeRailData[] = [];
  /** Suppliers of profiles as a chooser lists them, after an entry for all. */
  venderList: { label: string; value: string }[] = [];
  threed!: D3SceneData;
  yun!: D3YunData;

  /** Validation of an order's plans one after the other. */
  batch = {
    order: null as unknown,
    state: null as string | null,
    validating: null as unknown,
    index: 0,
    selectedGoods: [] as unknown[],
    pack: true,
    budget: true,
    price: false,
    type: 'order',
  };

  /** The last choices, which newly drawn parts and new plans start from. */
  scData = {
    color: {
      frameA: null as MaterialData | null,
      frameB: null as MaterialData | null,
      cornerA: null as MaterialData | null,
      cornerB: null as MaterialData | null,
    },
    metal: { fanMetal: null as unknown },
    glass: { glass: null as unknown, technics: null as unknown, layers: null as unknown, cached: false },
    yarn: { profileYarn: null as unknown },
    info: {
      customername: '',
      customertel: '',
      customerID: '',
      provinceID: '',
      cityID: '',
      areaID: '',
      communityID: '',
      communityName: '',
      houseNumber: '',
      elementNumber: '',
      roomNumber: '',
      projectAddress: '',
      orderRemark: '',
      recRemark: '',
      serviceStore: '',
      serviceId: '',
      freight_name: '',
    },
  };
}
