import { BaseData } from '@edit/framework/records/BaseData';
import { num, record, text, toggle } from '@edit/framework/records/record';

/** What the store has set for the editor. A store that has set nothing gets the defaults. */
export class SettingData extends record(BaseData, {
  // --- drawing ---
  /** Screenshots: 0 as on screen; others leave out fills and textures, 2 and 3 also the glass pictures. */
  lineMode: num('line_mode', 1),
  /** Corner posts are filled with their texture, else with a plain colour. */
  planaSketch: toggle('plana_sketch', true, 1),
  /** Mullions show their piece number. */
  showMullionCode: toggle('showMullionCode'),
  /** Joined frames are marked. */
  hasRigupText: toggle('hasRigupText', true),
  tilt: toggle('isTiltedRuler'),
  is_showBaseLabel: toggle('isNotMidlineBaseline'),
  hasOpengL: toggle('hasOpengL', true),
  leftEditor: toggle('leftEditor', true),

  // --- plan view ---
  /** Hardware is labelled with its profile's name, else with its own. */
  TopViewImgMetalName: toggle('TopViewImgMetalName', true),
  /** A picture made for some frames leaves out the others. */
  splitTopViewImg: toggle('splitTopViewImg', true, 1),
  planformFontBold: toggle('top_view_font'),
  planformLeafNames: toggle('planform_leafall_name', true),
  labelRoomin_Out: text('labelRoomin_Out'),

  // --- validation ---
  /** Empty openings: 1 asks, 2 fills them with fixed lights, 3 leaves them. */
  boli_auto: num('boli_auto', 3),
  /** Pieces are numbered anew first. */
  verifyModuleSn: toggle('verifyModuleSn'),
  /** Digits of what the catalog may have dropped without making a plan invalid. */
  listRemoveCheck: text('ListRemoveCheck'),
  SystypeCheck: toggle('SystypeCheck', true),

  // --- orders ---
  /** A `SplitSetting`. */
  autoSplit: num('autoSplit', 3),
  /** Orders stay editable after they were passed on. */
  isAllowModifyOrder: toggle('RemoveStoreOrder', true),
  /** The customer's name and phone may be edited. */
  editCustmer: toggle('customer_edit', true, 1),
  mustCustmer: toggle('customer_must'),

  // --- export ---
  /** A frame's information includes the corner posts that belong to it. */
  cornerWithFrame: toggle('cornerWithFrame', true, 1),
  splitPlanImg: toggle('splitPlanImg', true, 1),
  isThumbTurnColor: toggle('isThumbTurnColor', true),
  is_previewImg: toggle('is_previewImg'),
  priceSize: num('price_acreage_number', 4),
  degreeLengthen: num('AngleMaterialsAddLen', 0),
  arcFacLengthen: num('ArcMaterialsAddLen', 0),

  // The label sizes in use are the user's own, kept by the configuration.
  sizeRuler: num('sizeRuler', 50),
  sizeLeaf: num('sizeLeaf', 35),
  sizeCorner: num('sizeCorner', 40),
  sizeBale: num('sizeBale', 35),
  sizeGlass: num('sizeGlass', 35),
  sizeRemark: num('sizeRemark', 100),
}) {
  declare lineFillColor: number;
  declare index: number;
  declare remarkFontSize: number;
  declare glassHoleIsIrregular: boolean;
  declare wallViewHeight: number;
  declare pageSize: number;
  // The navigator's selection.
  declare Navigatorid: unknown;
  declare parttype: unknown;
  declare item: unknown;

  constructor(raw?: object | string | null) {
    super(raw, 'setting');
  }

  protected override __initProp(): void {
    super.__initProp();
    this.lineFillColor ??= 0xcccccc;
    this.index ??= 0;
    this.remarkFontSize ??= 100;
    this.glassHoleIsIrregular ??= false;
    this.wallViewHeight ??= 500;
    this.pageSize ??= 24;
  }

  /** The stored accuracy counts one more than it means. */
  get priceAcc(): number {
    return (this.getProperty('quotation_accuracy', 'number', 1) as number) - 1;
  }

  // What the catalog may have dropped.

  get isPassMetal(): boolean {
    return this.listRemoveCheck.includes('1');
  }

  /** A withdrawn glass scheme or pane is a notice, else an error. */
  get isPassGlass(): boolean {
    return this.listRemoveCheck.includes('2');
  }

  get isPassGlassTechnics(): boolean {
    return this.listRemoveCheck.includes('3');
  }

  get isPassYarn(): boolean {
    return this.listRemoveCheck.includes('4');
  }

  get isPassColor(): boolean {
    return this.listRemoveCheck.includes('5');
  }
}
