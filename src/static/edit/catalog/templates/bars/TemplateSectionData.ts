import { cloneJson } from '@edit/framework/records/cloneJson';
import { flag, num, record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { DataUtil } from '@edit/framework/utils/DataUtil';
import { ExpressionData } from '../../quotation/ExpressionData';
import { TemplateEdgeData } from '../TemplateEdgeData';
import { CraftData } from './CraftData';
import { TemplateLapData } from './TemplateLapData';

/** A profile bar. */
export class TemplateSectionData extends record(TemplateEdgeData, {
  /** The profile it starts with. */
  defaultID: text('defaultID'),
  track: num('track', 1),
  /** Its expressions are judged when the plan is validated. */
  enableExpression: flag('enableExpression'),
  enableArc: flag('enableArc'),
  /** Added to the length in the cut list; nothing when empty or "0". */
  formulaOffset: text('formulaOffset'),
  /** The bar stands in the cut list. */
  joinBudget: flag('joinBudget', true),
  /** Milling loss of a corner post's bars. */
  millTenon: num('millTenon', 1),
}) {
  static override readonly interfaces: readonly string[] = ['IPartChildTemplate', 'IExpressionTemplate'];

  // Built when first asked for: schemes hold hundreds of bars, and plans use a few of them.
  declare private startLap?: TemplateLapData;
  declare private endLap?: TemplateLapData;
  declare private rules?: readonly ExpressionData[] | null;
  declare private operations?: readonly CraftData[] | null;

  protected override __initProp(): void {
    super.__initProp();
    this.startLap = this.endLap = this.rules = this.operations = undefined;
  }

  /** The joint at the start of the bar. */
  get lapA(): TemplateLapData {
    return (this.startLap ??= new TemplateLapData(this.data.lapA as JsonMap | undefined));
  }

  /** The joint at the end of the bar. */
  get lapB(): TemplateLapData {
    return (this.endLap ??= new TemplateLapData(this.data.lapB as JsonMap | undefined));
  }

  /** Which profile to take under which condition; the first that holds decides. None rather than an empty list. */
  get expressions(): readonly ExpressionData[] | null {
    if (this.rules === undefined)
      this.rules = DataUtil.resolveArr(null, this.data.expressions as object[], ExpressionData) ?? null;
    return this.rules;
  }

  /** Machining operations. None rather than an empty list. */
  get crafts(): readonly CraftData[] | null {
    if (this.operations === undefined)
      this.operations = DataUtil.resolveArr(null, this.data.crafts as object[], CraftData) ?? null;
    return this.operations;
  }

  get index(): number {
    return 0;
  }

  override copyProperties(raw: JsonMap): void {
    super.copyProperties(raw);
    this.copy(raw, 'track', 'formulaOffset', 'joinBudget', 'millTenon');
    raw.profileID = this.defaultID;
    raw.lapA = cloneJson(this.lapA.data);
    raw.lapB = cloneJson(this.lapB.data);
  }
}
