import type { BomData } from '@edit/catalog/products/BomData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import type { Command } from '@edit/framework/commands/Command';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { ParallelQueue } from '@edit/framework/commands/ParallelQueue';
import { QueueEvent } from '@edit/framework/events/QueueEvent';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { LoadingDisplayCommand } from '@edit/framework/session/LoadingDisplayCommand';
import { ResponseCacheDB } from '../http/ResponseCacheDB';
import { isLacking } from '../lacking';
import { MetalListLoadDataCommand } from '../materials/MetalListLoadDataCommand';
import { SapwoodCornerListLoadDataCommand } from '../materials/SapwoodCornerListLoadDataCommand';
import { SapwoodListLoadDataCommand } from '../materials/SapwoodListLoadDataCommand';
import { SectionBomListLoadDataCommand } from '../materials/SectionBomListLoadDataCommand';
import { TechnicsListLoadDataCommand } from '../materials/TechnicsListLoadDataCommand';
import { LostDesignsLoadCommand } from '../plans/LostDesignsLoadCommand';
import { materialLoads, sheetLoads } from '../plans/planLoads';
import type { ProjectRelativeJsonLoadData } from '../plans/ProjectRelativeJsonLoadData';
import { runLoads } from '../runLoads';
import { QuotationBudgetLoadDataCommand } from './QuotationBudgetLoadDataCommand';
import { QuotationLimitLoadDataCommand } from './QuotationLimitLoadDataCommand';
import { QuotationPriceLoadDataCommand } from './QuotationPriceLoadDataCommand';

/** A load that tells whether it has brought everything. */
type Load = DWCommand & { readonly success: boolean };

/**
 * Loads what the validation, the prices and the cut lists of a plan need of its series: the imported profiles, the edge
 * materials, and the rules for limits, prices and materials. A price sheet that was stored with the plan comes first: the
 * next one keeps what the user has added to it.
 */
export class ProjectPreValidateCommand extends DWCommand {
  /** By the id of the series. */
  readonly sectionListLoaders = new Map<string, Load>();
  readonly sapwoodListLoaders = new Map<string, Load>();
  readonly sapwoodCornerListLoaders = new Map<string, Load>();
  limitLoader: Load | null = null;
  priceLoader: Load | null = null;
  budgetLoader: Load | null = null;
  /** All side by side: none needs another's answer. */
  readonly queue = Object.assign(new ParallelQueue(), { limit: 20 });
  private vital: readonly Load[] = [];
  private complete = false;

  /** @param show tells the user what is being loaded */
  constructor(
    readonly project: ProjectData,
    private readonly show = false,
  ) {
    super({ sync: false, revokable: false });
  }

  /** Whether all has come that the validation can't do without. The limits aren't part of it. */
  get success(): boolean {
    return this.complete;
  }

  /** Brings what the next check will ask of the catalog, unseen. What doesn't come is asked for again then. */
  static ahead(project: ProjectData): Promise<void> {
    const steps = new ProjectPreValidateCommand(project).createSteps();
    return runLoads(
      steps.flatMap(([, loads]) => loads),
      { unasked: true },
    );
  }

  override async processExecute(): Promise<void> {
    const { project, queue, show } = this;
    void tellChanges();
    const designs = new LostDesignsLoadCommand(project);
    const sheets = sheetLoads(project);
    const first = [...(designs.available ? [designs] : []), ...sheets];
    if (first.length) await runLoads(first);
    if (!this.executing || !designs.success) return;
    if (sheets.some(({ damaged, lost }) => lost && !damaged)) return;
    if (sheets.some(({ lost }) => lost)) this.renewSheets(sheets);
    for (const [text, loads] of this.createSteps()) {
      if (show) queue.push(new LoadingDisplayCommand(true, text));
      for (const load of loads) queue.push(load);
    }
    await new Promise<void>((resolve) => {
      queue.addEventListener(QueueEvent.QUEUE_END, () => resolve());
      queue.execute();
    });
    if (show) await runLoads([new LoadingDisplayCommand(false)]);
    this.checkAvailable();
  }

  /** What the catalog has to bring, with what the user reads meanwhile. */
  private createSteps(): readonly (readonly [text: string, loads: readonly Command[]])[] {
    const { project } = this;
    const series = new Set(project.frames.map(({ bom }) => bom).filter((bom) => bom !== null));
    const missing = [...series].filter((bom) => !bom.sectionsSetted || bom.sections?.some(isLacking));
    this.limitLoader = new QuotationLimitLoadDataCommand(project);
    this.priceLoader = new QuotationPriceLoadDataCommand(project);
    this.budgetLoader = new QuotationBudgetLoadDataCommand(project);

    const { sectionListLoaders, sapwoodListLoaders, sapwoodCornerListLoaders } = this;
    // Materials that got lost on the way are asked for again. The check of the materials finds what stays away, but not
    // the hardware in packs, nor how glass is processed.
    const materials = materialLoads(project);
    this.vital = materials.filter(
      (load) => load instanceof MetalListLoadDataCommand || load instanceof TechnicsListLoadDataCommand,
    );
    const sections = missing.map((bom) => enter(sectionListLoaders, bom, SectionBomListLoadDataCommand));
    const sapwoods = [...series].flatMap((bom) => [
      enter(sapwoodListLoaders, bom, SapwoodListLoadDataCommand),
      enter(sapwoodCornerListLoaders, bom, SapwoodCornerListLoadDataCommand),
    ]);
    return [
      ['加载材料数据...', materials],
      ['加载型材数据...', sections],
      ['加载边材数据...', sapwoods],
      ['加载限制数据...', [this.limitLoader]],
      ['加载报价数据...', [this.priceLoader]],
      ['加载算料数据...', [this.budgetLoader]],
    ];
  }

  /** A sheet that can't be read won't get better by waiting. */
  private renewSheets(sheets: readonly ProjectRelativeJsonLoadData[]): void {
    for (const sheet of sheets) if (sheet.damaged) sheet.giveUp();
    if (this.project === this.plan) this.logics.project.invalidateDesign();
    CVPrompt.show('已保存的报价单无法读取，已重新报价，请核对折扣！');
  }

  checkAvailable(): void {
    const loads = [
      ...this.vital,
      ...this.sectionListLoaders.values(),
      ...this.sapwoodListLoaders.values(),
      ...this.sapwoodCornerListLoaders.values(),
      this.priceLoader,
      this.budgetLoader,
    ];
    this.complete = loads.every((load) => load === null || load.success);
  }

  override close(): void {
    super.close();
    this.queue.clear();
  }
}

/** What a page has loaded stays as it is: one that is open since yesterday has yesterday's prices. */
async function tellChanges(): Promise<void> {
  if (await ResponseCacheDB.instance.isOutdated()) CVPrompt.show('建库数据有更新，保存方案并重新打开页面后生效！');
}

function enter(loaders: Map<string, Load>, bom: BomData, Loader: new (bom: BomData) => Load): Load {
  const loader = new Loader(bom);
  loaders.set(bom.id, loader);
  return loader;
}
