import type { TemplatePartData } from '@edit/catalog/templates/TemplatePartData';
import type { BomData } from '@edit/catalog/products/BomData';
import { PartCode } from '@edit/codes/PartCode';
import { ProfileType } from '@edit/codes/ProfileType';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import type { LoadDataCommand } from '../http/LoadDataCommand';
import { GlassListLoadDataCommand } from '../materials/GlassListLoadDataCommand';
import { MetalListLoadDataCommand } from '../materials/MetalListLoadDataCommand';
import { MetalPackListLoadDataCommand } from '../materials/MetalPackListLoadDataCommand';
import { SectionListLoadDataCommand } from '../materials/SectionListLoadDataCommand';
import { YarnListLoadDataCommand } from '../materials/YarnListLoadDataCommand';
import { templatesOf } from '../plans/templatesOf';
import { UNLIMITED, uniqueIDs, when } from '../requestIDs';
import { runLoads } from '../runLoads';
import { QuotationBudgetTemplateLoadDataCommand } from './QuotationBudgetTemplateLoadDataCommand';

const BUDGETED = [PartCode.FRAME, PartCode.STICK, PartCode.LEAF, PartCode.TRANSFER, PartCode.FAN, PartCode.CORNER];

/** How the materials of each kind are loaded; all others are bars and long accessories. */
const KINDS: Readonly<
  Record<number, { byIDs(ids: string[]): LoadDataCommand; byNumbers(numbers: string[]): LoadDataCommand }>
> = {
  [ProfileType.SECTION]: {
    byIDs: (ids) => new SectionListLoadDataCommand(null, ids),
    byNumbers: (numbers) => SectionListLoadDataCommand.byNumbers(numbers),
  },
  [ProfileType.ACCESS_NUM]: {
    byIDs: (ids) => new MetalListLoadDataCommand(null, ids),
    byNumbers: (numbers) => new MetalListLoadDataCommand(null, null, 1, UNLIMITED, numbers.join()),
  },
  [ProfileType.ACCESS_PAK]: {
    byIDs: (ids) => new MetalPackListLoadDataCommand(ids),
    byNumbers: (numbers) => new MetalPackListLoadDataCommand(null, numbers.join()),
  },
  [ProfileType.FILL_GLASS]: {
    byIDs: (ids) => new GlassListLoadDataCommand(null, ids),
    byNumbers: (numbers) => new GlassListLoadDataCommand(null, null, 1, UNLIMITED, numbers.join()),
  },
  [ProfileType.FILL_YARN]: {
    byIDs: (ids) => new YarnListLoadDataCommand(ids),
    byNumbers: (numbers) => new YarnListLoadDataCommand(null, numbers.join()),
  },
};

/** The budget formulas that the parts of a plan need, and the materials that these name. */
export class QuotationBudgetLoadDataCommand extends DWCommand {
  /** Templates whose materials have all been loaded. */
  private static readonly supplied = new WeakSet<TemplatePartData>();
  /** Series whose casing profiles have been loaded. */
  private static readonly cased = new WeakSet<BomData>();

  private complete = true;

  constructor(private readonly target: ProjectData) {
    super({ sync: false, revokable: false });
  }

  get success(): boolean {
    return this.complete;
  }

  override async processExecute(): Promise<void> {
    const templates = templatesOf(this.target, BUDGETED);
    const formulas = templates
      .filter((template) => !template.quotationBudgetsSetted)
      .map((template) => new QuotationBudgetTemplateLoadDataCommand(template));
    await runLoads(formulas, { unasked: this.unasked });

    // Also for templates that got their formulas before, when their materials have failed to come.
    const { cased, supplied } = QuotationBudgetLoadDataCommand;
    const waiting = templates.filter((template) => template.quotationBudgetsSetted && !supplied.has(template));
    const asking = [...new Set(this.target.frames.map(({ bom }) => bom))].filter(
      (series) => series !== null && series.orderOptionsSetted && !cased.has(series),
    ) as BomData[];
    const materials = missingMaterials(waiting, asking.flatMap(casingNumbers));
    await runLoads(materials, { unasked: this.unasked });
    const hasMaterials = materials.every((load) => load.success);
    if (hasMaterials) {
      for (const template of waiting) supplied.add(template);
      for (const series of asking) cased.add(series);
    }
    this.complete = hasMaterials && formulas.every((load) => load.success);
  }
}

/** Options whose answers are numbers of profiles: of the casing around a wall opening, and of its gusset. */
const CASING = ['btcl', 'btkb'];

function casingNumbers({ orderOptions }: BomData): string[] {
  return CASING.flatMap((variable) => {
    const option = orderOptions?.findLast((each) => each.variable === variable);
    return option ? [...option.valueOptions, ...option.propertyA.split(','), option.valueDefault].map(String) : [];
  }).filter((text) => text !== '');
}

/** @param bars numbers of profiles that are wanted beside those of the formulas */
function missingMaterials(templates: readonly TemplatePartData[], bars: readonly string[]): LoadDataCommand[] {
  const ids = new Map<string, string[]>();
  const numbers = new Map<string, string[]>();
  const note = (kinds: Map<string, string[]>, type: number, wanted: readonly string[]): void => {
    const kind = String(type in KINDS ? type : ProfileType.SECTION);
    kinds.set(kind, [...(kinds.get(kind) ?? []), ...wanted]);
  };
  note(numbers, ProfileType.SECTION, bars);
  for (const budget of templates.flatMap(({ quotationBudgets }) => quotationBudgets ?? [])) {
    const { profileIDType, profileType, profileID, formulaProfileID } = budget;
    if (profileIDType === 2) note(numbers, profileType, quotedNumbers(formulaProfileID));
    else if (profileIDType === 1 && !budget.profile) note(ids, profileType, [profileID]);
  }
  const kinds = Object.entries(KINDS);
  return [
    ...kinds.flatMap(([kind, { byIDs }]) => when(uniqueIDs(ids.get(kind) ?? []), byIDs)),
    ...kinds.flatMap(([kind, { byNumbers }]) => when([...new Set(numbers.get(kind))], byNumbers)),
  ];
}

/** Catalog numbers that a formula quotes. Single characters are values of options, and "A|B" is a choice of them. */
export function quotedNumbers(formula: string): string[] {
  const quoted = formula.matchAll(/(["'])([^"']*)\1/g);
  return [...quoted].map(([, , text]) => text!).filter((text) => text.length > 1 && !/[|^]/.test(text));
}
