import { codesOf, isPart, type Kind, type Module, type PartOf } from '@edit/codes/kinds';
import { OrderState } from '@edit/codes/OrderState';
import { ResourceCode } from '@edit/codes/ResourceCode';
import { ValidateStateConsts } from '@edit/codes/ValidateStateConsts';
import { ValidateStateUtil } from '@edit/codes/ValidateStateUtil';
import { assign } from '@edit/framework/records/assign';
import { Journal } from '@edit/framework/records/Journal';
import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import { held, map, record } from '@edit/framework/records/record';
import { parseMap, type JsonMap } from '@edit/framework/records/VO';
import { createView } from '@edit/framework/registries/createView';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { DWConfig } from '@edit/framework/session/DWConfig';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import type { BudgetData } from '@edit/quotation/budget/BudgetData';
import type { PartCornerData } from '../corners/PartCornerData';
import { FrameUtil } from '../frames/FrameUtil';
import type { PartFrameData } from '../frames/PartFrameData';
import type { AreaData } from '../graph/AreaData';
import type { EdgeData } from '../graph/EdgeData';
import type { VertexData } from '../graph/VertexData';
import type { OrderOptionData } from '../parts/OrderOptionData';
import { OrderOptionUtil } from '../parts/OrderOptionUtil';
import type { PartData } from '../parts/PartData';
import type { PartImageData } from '../parts/PartImageData';
import { PartUtil } from '../parts/PartUtil';
import type { PlanformRulerData } from '../rulers/PlanformRulerData';
import { RulerData } from '../rulers/RulerData';
import type { FrameAngleBaleData } from '../texts/FrameAngleBaleData';
import type { PartMetalTextData } from '../texts/PartMetalTextData';
import type { PartTextCornerData } from '../texts/PartTextCornerData';
import type { PartTextData } from '../texts/PartTextData';
import type { PartTextFillRailData } from '../texts/PartTextFillRailData';
import type { PartTextGlassData } from '../texts/PartTextGlassData';
import type { PartTextLeafData } from '../texts/PartTextLeafData';
import type { PartTextPlanformLeafData } from '../texts/PartTextPlanformLeafData';
import { WallData } from '../walls/WallData';
import { DESIGN_KEYS, DesignReader } from './DesignReader';
import { OpenPlan } from './OpenPlan';
import { PlanChanges } from './PlanChanges';
import { PlanEntryData } from './PlanEntryData';
import { PlanIndex } from './PlanIndex';
import type { PriceData } from './PriceData';
import { ProjectUtil } from './ProjectUtil';
import { StaticsUtil } from './StaticsUtil';

/** What other subsystems work out from the plan; `modified` marks what the user has changed by hand. */
interface Result {
  modified?: boolean;
}

/** How a stored plan is to become a line of the open order. */
export interface Placing {
  /** Each frame becomes a line of its own. */
  readonly split: boolean;
  /** Identifies the press of the button, so that the order gets the plan only once. */
  readonly press: string;
}

/**
 * The sizes of a cut list in mm, by what they belong to, with what else the workshop has to know: "T1 梃主料 T_0" is
 * "1416 90-90", "G1 5+12A+5" is "906×2031 异形".
 */
export type KeptCuts = Readonly<Record<string, string>>;

/**
 * Ids of saves without an answer: of the plan itself, and of a copy that was made from it. The next such save is sent under
 * the same id, by which the server makes one plan of both.
 */
export interface Unanswered {
  readonly own: string;
  readonly copy: string;
}

export type Coords = 'flash' | 'a3d';

/**
 * The plan: what the server keeps about it, the design, and how far its results are up to date. The design is a graph of
 * vertices, edges and areas with the parts that hang on it, each in a map by id. Lists of plans hold records of this
 * class that carry the server's fields alone.
 */
export class ProjectData extends record(PlanEntryData, {
  /** The frames and corner posts that a partial plan covers. */
  hostIDs: held<readonly string[]>([]),
  /** How often the user has chosen the main frame since the plan was opened. */
  setMainCount: held(0),
  /** The cut list as it was when the design was saved; none once it is another one. */
  cuts: map<KeptCuts>('cuts'),
  /** The main frame has a casing around the wall opening. */
  hasPocket: held(false),
}) {
  // --- the design ---
  declare readonly changes: PlanChanges;
  declare vertexes: PlanIndex<VertexData>;
  declare edges: PlanIndex<EdgeData>;
  declare areas: PlanIndex<AreaData>;
  declare parts: PlanIndex<PartData>;
  /** Stored entries that no record could be made of, by list. They are written back, so that no save loses them. */
  declare unread: Partial<Record<string, readonly unknown[]>>;
  declare images: KeyedCollection<PartImageData>;
  declare walls: KeyedCollection<WallData>;
  declare texts: KeyedCollection<PartTextData>;
  /** Those that the user is writing: they are in the file, but aren't part of the design yet. */
  declare notes: readonly PartTextData[];
  declare cornerTexts: PlanIndex<PartTextCornerData>;
  declare leafTexts: PlanIndex<PartTextLeafData>;
  declare glassTexts: PlanIndex<PartTextGlassData>;
  declare fillRailTexts: PlanIndex<PartTextFillRailData>;
  /** These two by the id of their part. */
  declare metalTexts: KeyedCollection<PartMetalTextData>;
  declare planformLeafTexts: KeyedCollection<PartTextPlanformLeafData>;
  declare anguleTexts: KeyedCollection<FrameAngleBaleData>;
  /** Labels of fills that the user has cancelled. */
  declare glassCancleTexts: KeyedCollection<PartTextGlassData>;
  /** By the id of the sash and a running number. */
  declare fillRaillglassTexts: KeyedCollection<PartTextGlassData>;
  /** Rulers of the plan view by the id of their part. */
  declare planformRulers: KeyedCollection<PlanformRulerData>;
  declare outerPlanformRulers: KeyedCollection<PlanformRulerData>;
  declare orderOptions: OrderOptionData[];
  /** Overall rulers of the design. */
  declare rulerH: RulerData;
  declare rulerV: RulerData;
  /** Plans of the same order or folder. */
  declare projectList: ProjectData[];
  /** In the browser's own store of plans. */
  declare localId: string;
  declare hasHostIDs: boolean;

  // --- coordinates, see `withCoords` ---
  declare offsetX: number;
  declare offsetZ: number;
  /** From the direction of an edge to where its arc bulges, in radians. */
  declare offsetAngle: number;

  // --- what is out of date ---
  declare needValidate: boolean;
  declare needCalculate: boolean;
  declare needModel: boolean;
  declare needBudget: boolean;
  declare needPrice: boolean;
  /** The price sheet is one of another design or for another store; what the user has changed in it doesn't count. */
  declare priceOutdated: boolean;
  declare needPackage: boolean;
  declare needSave: boolean;
  /** Frames and corner posts of the drawing that a server has, by their ids. */
  declare storedModules: readonly string[];
  /** Room and photos of its opening, and what was written of it, as a server has them. */
  declare storedPlace: Pick<ProjectData, 'holeList' | 'install'> & { readonly remarks?: readonly string[] };
  declare needOOValidate: boolean;
  /** The last validation has found that the series now asks for other order options. */
  declare orderOptionsChanged: boolean;
  declare saveSuccess: boolean;
  declare unanswered: Unanswered;
  /** Stored, but the open order hasn't taken it yet, as far as is known. The next save tries again. */
  declare placing: Placing | null;
  declare optimized: boolean;
  declare schemeIntegrity: boolean;
  /** The catalog has changed since the plan was stored, and the plan hasn't been checked since. */
  declare schemeOutdated: boolean;
  declare validating: boolean;
  declare planformUploaded: boolean;
  /** Keeps the pack list as it is while the plan is calculated. */
  declare packDescLock: boolean;
  declare planformTextModifyed: boolean;
  declare planformInText: string;
  declare planformOutText: string;

  // --- results ---
  declare budget: BudgetData | null;
  declare price: PriceData | null;
  declare priceForStore: PriceData | null;
  declare packa: Result | null;
  declare model: object | null;
  declare thumbData: unknown;

  declare private mode: Coords;
  declare private wall: WallData | null;
  declare private ownNumber: string | undefined;
  declare private detailed: boolean;

  constructor(raw?: object | string | null) {
    super(raw, 'scheme');
  }

  /** Only once: later parses keep the maps and flags. */
  protected override __initProp(): void {
    super.__initProp();
    if (this.vertexes) return;
    this.vertexes = new PlanIndex(this, []);
    this.edges = new PlanIndex(this, ['code', 'parentID']);
    this.areas = new PlanIndex(this, ['code', 'parentID', 'vertex', 'edge']);
    this.parts = new PlanIndex(this, ['code', 'parentID', 'edgeID', 'areaID', 'areaStickFanID']);
    assign(this, { changes: new PlanChanges(this) });
    this.unread = {};
    this.images = new KeyedCollection();
    this.walls = new KeyedCollection();
    this.texts = new KeyedCollection();
    this.notes = [];
    this.cornerTexts = new PlanIndex(this, ['cornerID']);
    this.leafTexts = new PlanIndex(this, ['leafID']);
    this.glassTexts = new PlanIndex(this, ['glassID']);
    this.fillRailTexts = new PlanIndex(this, ['fillRailID']);
    this.metalTexts = new KeyedCollection();
    this.planformLeafTexts = new KeyedCollection();
    this.anguleTexts = new KeyedCollection();
    this.glassCancleTexts = new KeyedCollection();
    this.fillRaillglassTexts = new KeyedCollection();
    this.planformRulers = new KeyedCollection();
    this.outerPlanformRulers = new KeyedCollection();
    this.orderOptions = [];
    this.projectList = [];
    this.localId = '';
    this.hasHostIDs = false;
    this.mode = 'flash';
    this.offsetX = 0;
    this.offsetZ = 0;
    this.offsetAngle = Math.PI / 2;
    this.needValidate = true;
    this.needCalculate = true;
    this.needModel = true;
    this.needBudget = true;
    this.needPrice = true;
    this.priceOutdated = true;
    this.needPackage = true;
    this.needSave = false;
    this.storedModules = [];
    this.storedPlace = { holeList: [], install: '', remarks: [] };
    this.placing = null;
    this.needOOValidate = false;
    this.orderOptionsChanged = false;
    this.saveSuccess = false;
    this.unanswered = { own: '', copy: '' };
    this.optimized = false;
    this.schemeIntegrity = true;
    this.schemeOutdated = false;
    this.validating = false;
    this.planformUploaded = false;
    this.packDescLock = false;
    this.planformTextModifyed = false;
    this.planformInText = '室内';
    this.planformOutText = '室外';
    this.budget = null;
    this.price = null;
    this.priceForStore = null;
    this.packa = null;
    this.model = null;
    this.thumbData = null;
    this.wall = null;
    this.detailed = false;
  }

  /**
   * Reads what the server says about the plan, the plan file, or both in one map. Merging keeps what the map doesn't
   * name, the design included.
   */
  override parse(raw?: object | string | null, replace = true): void {
    const source = (typeof raw === 'string' ? parseMap(raw) : (raw as JsonMap | null | undefined)) ?? {};
    const rest: JsonMap = {};
    for (const [key, value] of Object.entries(source)) if (!DESIGN_KEYS.includes(key)) rest[key] = value;
    super.parse(raw ? rest : raw, replace);
    if (replace || DESIGN_KEYS.some((key) => key in source))
      OpenPlan.within(this, () => new DesignReader(this).read(source, replace));

    this.hasHostIDs = Boolean(this.data.hosts);
    if (source.hosts) this.hostIDs = String(source.hosts).split(',');
    if (Array.isArray(source.same_level_projects)) this.parseSiblings(source.same_level_projects as JsonMap[]);
    for (const key of ['rulerH', 'rulerV'] as const)
      if (replace || key in source || !this[key]) this[key] = this.takeRuler(key);
    if (source.localId) this.localId = String(source.localId);
    // The counters are the open plan's; those in a list must leave them alone.
    if (DWConfig.instance?.project?.data === this) this.parseSerials();
  }

  private parseSiblings(plans: readonly JsonMap[]): void {
    this.projectList = plans.map((raw) => new ProjectData(raw));
    const known = DWConfig.instance.project.listMap;
    for (const plan of this.projectList) known.set(plan.id, plan);
  }

  private takeRuler(key: string): RulerData {
    const ruler = new RulerData(this.data[key] as JsonMap | undefined);
    delete this.data[key];
    ruler.host = this;
    ruler.editable = false;
    ruler.rulerType = 1;
    return ruler;
  }

  /** Lets the numbering of new parts go on after the plan's own. */
  parseSerials(): void {
    StaticsUtil.restoreNumber(this);
  }

  /** The plan file. Keys and their order are what stored plans have. */
  override toJSONObject(): JsonMap {
    return OpenPlan.within(this, () => ProjectUtil.exportPlan(this));
  }

  override get code(): string {
    return ResourceCode.PROJECT;
  }

  /** A new plan's number is made once and kept. */
  get number(): string {
    return (this.getProperty('number') as string) || (this.ownNumber ??= ProjectUtil.createNumber());
  }

  /** One of OrderState. */
  get orderState(): number {
    return this.getProperty('order_state', 'number', ProjectUtil.retrieveDefaultOrderState()) as number;
  }

  set orderState(value: number) {
    this.setProperty('order_state', value);
  }

  /** The price sheet's amount, or the one that was saved. */
  get totalPrice(): number {
    return this.price ? this.price.amount : (this.getProperty('price', 'number', 0) as number);
  }

  set totalPrice(value: number) {
    this.setProperty('price', value);
  }

  /** How many windows like this one are ordered. */
  get count(): number {
    return this.getProperty('count', 'number', 1) as number;
  }

  set count(value: number) {
    if (value === this.count) return;
    this.setProperty('count', value);
    // An undone count makes the results stale as well.
    const mark = (): void => {
      this.needBudget = this.needPrice = this.needPackage = true;
    };
    Journal.write(mark, mark, null);
  }

  /** Takes over how many windows the plan's line in its order wants, and where they go. */
  takeLine({ goods_num, install }: { readonly goods_num: number; readonly install?: string }): void {
    this.takeCount(goods_num);
    if (install !== undefined) this.install = install;
  }

  /** Changes how many are ordered. The agreed price of one stays. */
  takeCount(count: number): void {
    if (count === this.count || !(count > 0)) return;
    this.setProperty('count', count);
    this.needBudget = this.needPackage = true;
  }

  /** "flash": the canvas, y grows downward. "a3d": the 3D model, y grows upward. Use `withCoords` to switch for a while. */
  get coords(): Coords {
    return this.mode;
  }

  set coords(value: string) {
    const mode = value === 'a3d' ? 'a3d' : 'flash';
    if (mode === this.mode) return;
    this.mode = mode;
    OpenPlan.within(this, () => ProjectUtil.setCoords(this, mode));
  }

  /** The wall under the frames, down to the floor. */
  get frameWall(): WallData {
    // A command may be the first to ask: undoing it must not take the new wall apart.
    if (!this.wall) Journal.aside(() => (this.wall = createFrameWall()));
    return this.wall!;
  }

  set frameWall(value: WallData) {
    value.fictitious = true;
    Journal.assign(this as unknown as { wall: WallData }, 'wall', value);
  }

  // --- shown in lists ---

  get orderStateString(): string {
    return OrderState.MAP[this.orderState] ?? '';
  }

  get validateState(): string {
    return this.validating ? '数据验证中' : ValidateStateUtil.getValidateState(this.passValidate);
  }

  get validateColor(): number {
    return this.validating ? 0 : parseInt(ValidateStateUtil.getValidateColor(this.passValidate).slice(1), 16);
  }

  // --- what the design holds ---

  get detailSetted(): boolean {
    return this.detailed || this.vertexes.length > 0;
  }

  set detailSetted(_value: boolean) {
    this.detailed = true;
  }

  get hosts(): Module[] {
    return this.hostIDs.map((id) => this.parts.get(id)).filter((part) => isPart(part, 'frame', 'corner'));
  }

  /** The frame or corner post that a line of an order is about; none where these are several, and for a whole plan. */
  get onlyHost(): Module | null {
    const [host, other] = this.hosts;
    return host && !other ? host : null;
  }

  /** The first host, or the main module of a whole plan. */
  get currHost(): Module | null {
    if (this.hostIDs.length) return this.hosts[0] ?? null;
    return this.mainFrame ?? this.mainCorner;
  }

  get brandLabel(): string {
    const { currHost } = this;
    const own = currHost?.brandAttached?.label ?? currHost?.brand?.label ?? this.data.brand_name;
    return String(own ?? DWConfig.instance.brand.data?.label ?? '');
  }

  get bomLabel(): string {
    return String(this.currHost?.bom?.label ?? this.data.sys_name ?? DWConfig.instance.bom.data?.label ?? '');
  }

  get productLabel(): string {
    return String(this.currHost?.product?.label ?? this.data.pro_name ?? DWConfig.instance.product.data?.label ?? '');
  }

  get colorIDs(): string {
    return this.currHost?.colors.ids ?? (this.getProperty('color_id') as string);
  }

  get colorLabel(): string {
    return this.currHost?.colors.lables ?? (this.getProperty('color_name') as string);
  }

  /** All parts of some kinds, in the plan's order: `plan.partsOf(PartCode.GLASS)`. */
  partsOf<K extends Kind>(...kinds: readonly K[]): readonly PartOf<K>[] {
    return this.parts.find('code', ...codesOf(kinds)) as readonly PartOf<K>[];
  }

  get frames(): PartFrameData[] {
    return PartUtil.retrieveFrames(this);
  }

  get corners(): PartCornerData[] {
    return PartUtil.retrieveCorners(this);
  }

  /** Corner posts that were placed on their own. */
  get freeCorners(): PartCornerData[] {
    return PartUtil.retrieveCorners(this, true);
  }

  get modules(): Module[] {
    return PartUtil.retrieveModules(this);
  }

  /** Those that the plan is about: a line of an order may have just some of them. */
  get ownModules(): Module[] {
    const { hosts, modules } = this;
    return hosts.length ? modules.filter((module) => hosts.includes(module)) : modules;
  }

  /** Where something can be placed: pale windows are of other lines of the order. */
  get ownAreas(): AreaData[] {
    return this.areas.toArray().filter(({ frame }) => !frame?.disabled);
  }

  get mainFrame(): PartFrameData | null {
    return PartUtil.retrieveMainFrame(this);
  }

  get mainCorner(): PartCornerData | null {
    return PartUtil.retrieveMainCorner(this);
  }

  get frameAdded(): boolean {
    return this.partsOf('frame').length > 0;
  }

  get hasCorner(): boolean {
    return this.partsOf('corner').length > 0;
  }

  /** The last check has found nothing worse than limits: there are sizes, lists and a price. */
  get hasPassed(): boolean {
    const { LIMIT_FAILED, LIMIT_WARING, PASSED } = ValidateStateConsts;
    return ([PASSED, LIMIT_WARING, LIMIT_FAILED] as number[]).includes(this.passValidate);
  }

  get areaEmpty(): boolean {
    return PartUtil.areaEmpty(this);
  }

  /** Whether the price sheet is that of the design. After a change of the catalog it still is. */
  get isAsQuoted(): boolean {
    return this.price !== null && (!this.priceOutdated || this.schemeOutdated);
  }

  get emptyParts(): boolean {
    return this.parts.length === 0;
  }

  get empty(): boolean {
    return this.emptyParts && !this.images.length && !this.walls.length && !this.texts.length;
  }

  /** 1 while all frames, and all areas inside them, are rectangles, else 2. */
  get frameShape(): number {
    return this.frames.some(({ area }) => area && FrameUtil.checkSpecialFrame(area)) ? 2 : 1;
  }

  get glassActiveCount(): number {
    return this.frames.reduce((sum, frame) => sum + frame.numFanGlasses, 0);
  }

  get yarnCount(): number {
    return this.frames.reduce((sum, frame) => sum + frame.numFanYarns, 0);
  }

  /** The outline of the hole in the wall. Without modules its length and height are negative. */
  get contour(): { length: number; height: number; rect: Rectangle; points: PointLike[][] } {
    const outlines = ProjectUtil.calculateHoleContour(this);
    const { SKETCH_W, SKETCH_H } = DesignConsts;
    let [left, top, right, bottom] = [SKETCH_W, SKETCH_H, -SKETCH_W, -SKETCH_H];
    for (const { x, y } of outlines.flat()) {
      left = Math.min(left, x);
      top = Math.min(top, y);
      right = Math.max(right, x);
      bottom = Math.max(bottom, y);
    }
    const length = right - left;
    const height = bottom - top;
    return { length, height, rect: new Rectangle(left, top, length, height), points: outlines };
  }

  get contour3d(): null {
    return null;
  }

  /** Ids of the modules that hang together with a frame that was placed freely. */
  get registParts(): Record<string, true> {
    const marks: Record<string, true> = {};
    for (const frame of this.frames) if (frame.position === '-1') ProjectUtil.getRegistList(frame, marks);
    return marks;
  }

  // --- what the user may do ---

  get savable(): boolean {
    return this.needSave && ProjectUtil.retrieveSavable();
  }

  get editable(): boolean {
    return ProjectUtil.retrieveEditable();
  }

  get orderEditable(): boolean {
    return ProjectUtil.retrieveOrderEditable();
  }

  get receiptModified(): boolean {
    return this.budgetPriceModified || Boolean(this.packa?.modified);
  }

  /** Whether lists or prices that still hold were changed by hand. An outdated price sheet is made anew in any case. */
  get budgetPriceModified(): boolean {
    return Boolean(this.budget?.modified || (this.price?.modified && !this.priceOutdated));
  }

  /** Whether the main frame's order options ask for a casing around the wall opening. */
  get bordureable(): boolean {
    return OrderOptionUtil.retrieveBordure(this.mainFrame);
  }

  get config(): DWConfig {
    return DWConfig.instance;
  }
}

function createFrameWall(): WallData {
  const ruler = { offset: 0, visible: true };
  const wall = new WallData({ type: 'frame', vRuler: ruler, hRuler: ruler, fictitious: true });
  wall.view = createView('WallView', wall);
  return wall;
}
