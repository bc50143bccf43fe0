import { SerialData } from '@edit/document/graph/SerialData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { flag, num, record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { MathUtil } from '@edit/geometry/MathUtil';
import { BudgetAccessLenData } from './BudgetAccessLenData';
import { BudgetAccessNumData } from './BudgetAccessNumData';
import { BudgetFillData } from './BudgetFillData';
import { BudgetSectionData } from './BudgetSectionData';
import { BudgetUtil } from './BudgetUtil';

/** Sums over the stored lines: weights in kg, lengths in m, areas in m². */
const TOTALS = {
  sectionsHeavySum: num('sectionsHeavySum', 0),
  sectionsLengthSum: num('sectionsLengthSum', 0),
  sectionsPriceSum: num('sectionsPriceSum', 0),
  fillsAcreageSum: num('fillsAcreageSum', 0),
  fillsCountSum: num('fillsCountSum', 0),
  fillsPriceSum: num('fillsPriceSum', 0),
  accessNumsCountSum: num('accessNumsCountSum', 0),
  accessNumsPriceSum: num('accessNumsPriceSum', 0),
  accessLensLengthSum: num('accessLensLengthSum', 0),
  accessLensCountSum: num('accessLensCountSum', 0),
  accessLensPriceSum: num('accessLensPriceSum', 0),
  accessHisLengthSum: num('accessHisLengthSum', 0),
  accessHisPriceSum: num('accessHisPriceSum', 0),
  glassHeavySum: num('glassHeavySum', 0),
  heavyNoStripSum: num('heavyNoStripSum', 0),
};

/** The cut and material list of a plan. */
export class BudgetData extends record(SerialData, {
  projectID: text('projectID'),
  /** Changed by hand since it was made. */
  modified: flag('modified'),
  /** In mm. */
  width: num('width', 0),
  height: num('height', 0),
  ...TOTALS,
}) {
  /** Every line, also those that the user has removed. */
  declare sections: BudgetSectionData[];
  declare fills: BudgetFillData[];
  declare accessNums: BudgetAccessNumData[];
  declare accessLens: BudgetAccessLenData[];
  /** The same lines as they are shown. */
  declare sectionsInView: BudgetSectionData[];
  declare fillsInView: BudgetFillData[];
  declare accessNumsInView: BudgetAccessNumData[];
  declare accessLensInView: BudgetAccessLenData[];
  declare private plan: ProjectData | null;

  constructor(raw?: object | string | null) {
    super(raw, 'budget');
  }

  protected override __initProp(): void {
    super.__initProp();
    this.plan ??= null;
  }

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    const read = <T>(key: string, Line: new (raw: JsonMap) => T): T[] =>
      (this.getProperty(key, 'list') as readonly JsonMap[]).map((line) => new Line(line));
    this.sections = read('sections', BudgetSectionData);
    this.fills = read('fills', BudgetFillData);
    this.accessNums = read('metals', BudgetAccessNumData);
    this.accessLens = read('lenAccesses', BudgetAccessLenData);
    this.updateView();
  }

  /** Chooses and sorts the lines that are shown. */
  updateView(): void {
    this.sectionsInView = this.sections.filter(({ deleted, finalSize }) => !deleted && finalSize > 0);
    this.fillsInView = this.fills.filter((line) => line.visible && !line.deleted && line.finalAcreage > 0);
    this.accessNumsInView = this.accessNums.filter(({ deleted, finalNum }) => !deleted && finalNum > 0);
    this.accessLensInView = this.accessLens.filter(({ deleted, finalSize }) => !deleted && finalSize > 0);
    BudgetUtil.sortSections(this.sectionsInView);
    BudgetUtil.sortAccessLens(this.accessLensInView);
    BudgetUtil.sortAccessNums(this.accessNumsInView);
    BudgetUtil.sortFills(this.fillsInView);
  }

  get project(): ProjectData | null {
    return this.plan;
  }

  set project(plan: ProjectData | null) {
    this.plan = plan;
    this.setProperty('projectID', plan?.id);
  }

  /** In m². */
  get acreage(): number {
    return MathUtil.float((this.width * this.height) / 1e6, 4);
  }

  override toJSONObject(): JsonMap {
    const { plan, sections, fills, accessNums, accessLens } = this;
    const json = super.toJSONObject();
    ProjectUtil.exportInfo(json, plan, plan?.onlyHost ?? null);
    const write = (lines: readonly SerialData[]): JsonMap[] => lines.map((line) => line.toJSONObject());
    const totals = Object.fromEntries(Object.keys(TOTALS).map((name) => [name, this[name as keyof typeof TOTALS]]));
    const lists = { sections: write(sections), fills: write(fills), metals: write(accessNums) };
    return { ...json, ...lists, lenAccesses: write(accessLens), ...totals };
  }
}
