import { EditReach, reachOf } from '@edit/document/plan/EditReach';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh } from '@edit/framework/commands/Refresh';
import { RefusedError } from '@edit/framework/errors/RefusedError';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { assign } from '@edit/framework/records/assign';
import { Journal, type Write } from '@edit/framework/records/Journal';

const MODEL = { needModel: true, model: null };
const MONEY = { needBudget: true, needPrice: true, priceOutdated: true, budget: null };
const DESIGN = { needValidate: true, passValidate: 0, needCalculate: true, ...MODEL, ...MONEY };

type Marks = Partial<Pick<ProjectData, keyof typeof DESIGN>>;

/**
 * What is stale of the open plan: its validation, lists, price and model, and its stored copy.
 *
 * Marks are part of a command's effect: they are put back when it fails, and set again after its undo and redo.
 */
export class PlanMarks extends DWLogic {
  private saves = 0;
  /** Grows with every change, undo and redo that a save would store. */
  edits = 0;
  /** The edits that the user was ready to lose. */
  private givenUp = -1;
  private readonly stale = {
    design: (): void => this.invalidateValidate(),
    layoutAndMoney: (): void => this.invalidateCalculate(),
    layout: (): void => this.invalidateCalculate(true, false),
    model: (): void => this.invalidateModel(),
    money: (): void => this.invalidateBudgetAndPrice(),
  };

  protected get data(): ProjectData | null {
    return this.config.project.data;
  }

  /** Whether work would be lost with the page that the user hasn't given up. */
  get hasUnsavedWork(): boolean {
    const { data, edits, givenUp } = this;
    return data !== null && !(data.empty && !data.holeList.length) && data.needSave && edits !== givenUp;
  }

  /** The user leaves the page, and has been asked. */
  giveUp(edits = this.edits): void {
    this.givenUp = edits;
  }

  /** Says why the plan and its order may not be changed. False, and silent, when they may. */
  refusesEdits(): boolean {
    const lock = ProjectUtil.retrieveLock();
    if (lock) CVPrompt.show(lock);
    return lock !== '';
  }

  /** Marks what an edit has made out of date. Each command does so at its end. One of a locked plan is taken back. */
  markWritten(writes: readonly Write[]): void {
    const reach = this.data ? reachOf(this.data, writes) : EditReach.NONE;
    const lock = reach === EditReach.NONE ? '' : ProjectUtil.retrieveLock();
    if (lock) throw new RefusedError(lock);
    if (reach === EditReach.DESIGN) this.invalidateValidate();
    if (reach === EditReach.LAYOUT) this.invalidateCalculate();
    if (reach !== EditReach.NONE) this.invalidateSave();
  }

  /**
   * The design has changed, or it has been validated.
   * @param pass the result of a validation, -1 to keep the present one
   */
  invalidateValidate(need = true, pass = 0): void {
    if (need) {
      Refresh.repeat(this.stale.design);
      this.logics.edge.clearTips();
      this.logics.notice.clear();
      this.mark(DESIGN);
    } else this.mark({ needValidate: false, ...(pass > -1 && { passValidate: pass }) });
    const { quick } = this.config.menu;
    if (quick && this.data) quick.enabled = ![0, 2].includes(this.data.passValidate) || this.data.emptyParts;
  }

  invalidateCalculate(need = true, budgetAndPrice = true): void {
    if (need) Refresh.repeat(budgetAndPrice ? this.stale.layoutAndMoney : this.stale.layout);
    this.mark({ needCalculate: need, ...(need && MODEL), ...(need && budgetAndPrice && MONEY) });
  }

  invalidateModel(need = true): void {
    if (need) Refresh.repeat(this.stale.model);
    this.mark(need ? MODEL : { needModel: false });
  }

  invalidateBudgetAndPrice(need = true): void {
    if (need) Refresh.repeat(this.stale.money);
    this.mark(need ? MONEY : { needBudget: false, needPrice: false, priceOutdated: false });
  }

  /** For commands that have changed anything else of the design: its results are stale, and the plan is unsaved. */
  invalidateDesign(): void {
    this.invalidateValidate();
    this.invalidateSave();
  }

  private mark(marks: Marks): void {
    const plan = this.data;
    if (!plan) return;
    const names = Object.keys(marks) as (keyof Marks)[];
    const old: Marks = Object.fromEntries(names.map((name) => [name, plan[name]]));
    Journal.write(
      () => assign(plan, marks),
      () => assign(plan, old),
      null,
    );
  }

  /**
   * The plan differs from its stored copy, or has been stored. An undo gives the former mark back, unless the plan has
   * been stored since: then the undone plan is one that nobody has stored.
   * @returns the former mark
   */
  invalidateSave(need = true): boolean {
    const plan = this.data;
    if (!plan) return false;
    const former = plan.needSave;
    // Its check may be done anew, but nobody can store that, nor has to.
    if (need && ProjectUtil.retrieveLock()) return former;
    if (need) {
      let before = former;
      let saves = this.saves;
      Journal.write(
        () => {
          before = plan.needSave;
          saves = this.saves;
          this.edits++;
          plan.needSave = true;
        },
        () => {
          this.edits++;
          plan.needSave = before || this.saves !== saves;
        },
        null,
      );
    } else {
      this.saves++;
      plan.needSave = false;
    }
    this.logics.toolBar.updateState();
    return former;
  }
}
