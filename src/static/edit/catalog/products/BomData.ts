import { BaseLabel } from '@edit/codes/BaseLabel';
import { BaseData } from '@edit/framework/records/BaseData';
import type { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import { flag, link, num, record, text, toggle } from '@edit/framework/records/record';
import type { PackData } from '../business/PackData';
import type { ColorData } from '../materials/ColorData';
import { loadable } from '../materials/loadable';
import type { MaterialData } from '../materials/MaterialData';
import type { ProfileSectionData } from '../materials/ProfileSectionData';
import type { SapwoodData } from '../materials/SapwoodData';
import type { SchemeBomCornerData } from '../schemes/SchemeBomCornerData';
import type { SchemeStickFanData } from '../schemes/SchemeStickFanData';
import type { TemplateOrderOptionData } from '../templates/TemplateOrderOptionData';
import { BrandUtil } from './BrandUtil';
import type { ProductData } from './ProductData';

/** What an unfilled description reads as. */
const NONE = '无';

/** What the packaging list of the series contains. */
export interface PackSettings {
  frame: boolean;
  stick: boolean;
  fanGlass: boolean;
  fanYarn: boolean;
  fanGauze: boolean;
  glassBright: boolean;
  glassActive: boolean;
  corner: boolean;
}

/** A series: the level of the catalog that the rules of drawing, calculation and prices are set at. */
export class BomData extends loadable(
  record(BaseData, {
    // --- identity ---
    number: text('sys_code'),
    label: text('sys_name'),
    type: text('sys_type'),
    /** The store's own kind of series. */
    customTypeId: text('systype_id'),
    customTypeLabel: text('systype_name'),
    brand: link('brand_id', (id) => BrandUtil.retrieveData(id)),
    /** Further brands that the series is listed under, as ids joined by commas. */
    fs_brand_id: text('fs_brand_id'),
    companyID: text('store_id'),
    channelID: text('distribution_id'),
    detailImage: text('sys_img'),
    sn: num('sn'),
    /** 0 withdrawn. */
    ispublish: num('ispublish', 1),
    audit: text('audit'),
    views: num('views', 0),

    // --- drawing ---
    /** Colours are chosen for the indoor and the outdoor face. */
    multicolor: flag('multi_color'),
    /** Server numbers of the base lines offered for mullions, joined by commas. */
    inBaseline: text('in_baseline'),
    baseSite: text('baseSite'),
    is_baseSite: text('is_baseSite'),
    /** Names on glass: 1 never, 2 always, 3 once the glass was changed. */
    glassNameVisible: num('is_boliSolutionsName', 2),
    /** Rulers of the hardware height in sashes: 1 none, 3 one value for each sash, else one line for each item. */
    displayRulerMetalOffsetFanBottom: num('is_metals_h', 1),
    /** Those rulers show two decimals with 1, else none. */
    rulerMetalAccuracy: num('metalsHeightNumber', 1),
    /** 2: hardware on sloped and upright sash bars is placed from the middle of the bar's line. */
    metalAlgorithm: num('metalsHeightMethod', 1),
    /** A third colour may be chosen. */
    showColorZ: toggle('showColorZ'),
    railEnabled: toggle('is_addmullion', true),
    lockBomColor: toggle('lockSysColor'),
    theftproofCrosserMinGap: toggle('theftproofCrosserMinGap', true),
    truthSize: toggle('leafallNaturalSize'),
    isTrueWidth: toggle('true_width2D', true),

    // --- plan view ---
    /** Other than 1: hardware is labelled with its name. */
    isShowMetalsName: num('is_show_metals_name', 1),
    planformLeafNames: toggle('planform_leafall_name', true),
    /** The labels of the inner and the outer room, joined by "-". */
    planformText: text('planformText', NONE),
    displayCross: num('display_cross'),

    // --- wall-opening casing ---
    /** Descriptions name the number of wrapped sides. */
    coveringNum: toggle('coveringNum', true),
    setBordurebtbs: text('setBordurebtbs', '左右上下'),
    setBordureNum: text('setBordureNum', '四边包'),
    purposes: text('purposes', '窗套'),

    // --- budget, prices and export ---
    /** Which fills enter the budget: 1 none, 2 all, 3 those of fixed lights, 4 those of opening sashes. */
    isFillBudget: num('is_glassCAD', 2),
    /** Corner posts count in the plan's area. */
    calcCornerAcreage: toggle('turn_acreage', true),
    /** The machining export adds the values by kind. */
    useCraft: toggle('is_proceession'),
    discount: num('sys_discount', 1),
    goodsNumberModify: toggle('goodssn_modify', true),
    exportBudget: toggle('isExportBudgetDetails', true),
    lockBzfs: toggle('lockBzfs', true),

    // --- texts of the product browser ---
    productDescription: text('productDescription', NONE),
    addDescription: text('addDescription', NONE),
    soundInsulation: text('soundInsulation', NONE),
    resistance: text('resistance', NONE),
    waterTightness: text('waterTightness', NONE),
    gasTightness: text('gasTightness', NONE),
    heatInsulatingProperty: text('heatInsulatingProperty', NONE),
    heatRetainingProperty: text('heatRetainingProperty', NONE),
    colorname: text('colorname', NONE),
  }),
  {
    packs: 'packsSetted',
    sections: 'sectionsSetted',
    materialsA: 'materialsSetted',
    materialsB: 'materialsSetted',
    corners: 'cornersSetted',
    stickFans: 'stickFansSetted',
    sapwoods: 'sapwoodsSetted',
    cornerSapwoods: 'cornerSapwoodsSetted',
    orderOptions: 'orderOptionsSetted',
    productsCollect: 'collectSetted',
    productsStore: 'storeSetted',
    productsChannel: 'channelSetted',
  },
) {
  declare packs: readonly PackData[] | null;
  declare packsSetted: boolean;
  declare cornerPacks: readonly PackData[] | null;
  declare packSettings: PackSettings;
  /** The profiles imported into the series. */
  declare sections: readonly ProfileSectionData[] | null;
  declare sectionsSetted: boolean;
  /** All corner posts of the series; `cornerUsing` has those in use. */
  declare corners: readonly SchemeBomCornerData[] | null;
  declare cornersSetted: boolean;
  /** Indoor and outdoor colours; none when the series has none. */
  declare materialsA: readonly MaterialData[] | null;
  declare materialsB: readonly MaterialData[] | null;
  declare materialsZ: readonly MaterialData[] | null;
  declare materialsSetted: boolean;
  declare defaultColor: ColorData | null;
  /** Mark-ups by the colour's id: one that several series have costs something else in each. */
  declare colourPrices: ReadonlyMap<string, number>;
  declare stickFans: readonly SchemeStickFanData[] | null;
  declare stickFansSetted: boolean;
  declare sapwoods: KeyedCollection<SapwoodData> | null;
  declare sapwoodsSetted: boolean;
  declare cornerSapwoods: KeyedCollection<SapwoodData> | null;
  declare cornerSapwoodsSetted: boolean;
  declare orderOptions: readonly TemplateOrderOptionData[] | null;
  declare orderOptionsSetted: boolean;
  // Its products for each kind of brand list, and those shown under it now.
  declare productsCollect: ProductData[] | null;
  declare collectSetted: boolean;
  declare productsStore: ProductData[] | null;
  declare storeSetted: boolean;
  declare productsChannel: ProductData[] | null;
  declare channelSetted: boolean;
  declare productsCurrent: ProductData[];
  /** Everything that the library's details show is loaded. */
  declare hasload: boolean;
  // State of the product browser.
  declare selected: boolean;
  declare expand: boolean;
  declare collected: boolean;
  declare private usedCorners: readonly SchemeBomCornerData[] | null;
  declare private baselines?: readonly (typeof BaseLabel.PROVIDER)[number][];

  constructor(raw?: object | string | null) {
    super(raw, 'bom');
  }

  // The details of a series are merged into it later.
  protected override __initProp(): void {
    super.__initProp();
    this.baselines = undefined;
    if (this.packSettings) return;
    this.packSettings = {
      frame: false,
      stick: false,
      fanGlass: false,
      fanYarn: false,
      fanGauze: false,
      glassBright: false,
      glassActive: false,
      corner: false,
    };
    this.cornerPacks = this.materialsZ = this.defaultColor = this.usedCorners = null;
    this.sections = [];
    this.sectionsSetted = false; // an empty list isn't yet a loaded one
    this.productsCurrent = [];
    this.colourPrices = new Map();
    this.hasload = this.selected = this.expand = this.collected = false;
  }

  // Stored decimals count one more than they mean.

  /** Decimals of lengths in machining values. */
  get accuracyLength(): number {
    return (this.getProperty('MaterialsCountAccuracy', 'number', 2) as number) - 1;
  }

  get accuracyFill(): number {
    return (this.getProperty('GlassLWAreaCountAccuracy', 'number', 2) as number) - 1;
  }

  get accuracyPack(): number {
    return (this.getProperty('PackCountAccuracy', 'number', 3) as number) - 1;
  }

  /** The base lines offered for mullions. */
  get inBaselineArr(): readonly (typeof BaseLabel.PROVIDER)[number][] {
    const numbers = this.inBaseline.split(',');
    return (this.baselines ??= BaseLabel.PROVIDER.filter(({ index }) => numbers.includes(index)));
  }

  /** What the colour adds to a price in this series. */
  markUpOf(colour: MaterialData): number {
    return this.colourPrices.get(colour.id) ?? colour.price;
  }

  /** The corner posts in use, numbered from 1. */
  get cornerUsing(): readonly SchemeBomCornerData[] | null {
    return this.usedCorners;
  }

  set cornerUsing(corners: readonly SchemeBomCornerData[] | null) {
    corners?.forEach((corner, i) => (corner.index = i + 1));
    this.usedCorners = corners;
  }

  override toString(): string {
    return `[ID:${this.id}, 名称:${this.label}]`;
  }
}
