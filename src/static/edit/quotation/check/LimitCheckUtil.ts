import { GlassHoleUtil } from '@edit/calculation/follow/GlassHoleUtil';
import { isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { ValidateStateConsts } from '@edit/codes/ValidateStateConsts';
import type { PartFillData } from '@edit/document/fills/PartFillData';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import { FrameUtil } from '@edit/document/frames/FrameUtil';
import type { PartData } from '@edit/document/parts/PartData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { OpenPlan } from '@edit/document/plan/OpenPlan';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { withCoords } from '@edit/document/plan/withCoords';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { NoticeData, type NoticeType } from '@edit/framework/messages/NoticeData';
import { assign } from '@edit/framework/records/assign';
import { Journal } from '@edit/framework/records/Journal';
import { Memo } from '@edit/framework/records/Memo';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { VariableUtil } from '../formula/VariableUtil';
import { ProjectCalculateCommand } from '../ProjectCalculateCommand';

const { FAILED, LIMIT_FAILED, LIMIT_WARING, PASSED } = ValidateStateConsts;

/** By what the catalog allows: how far the part goes, and how the user is told. */
const RULES: Readonly<Record<number, { level: number; type: NoticeType }>> = {
  0: { level: LIMIT_FAILED, type: 'warnErr' },
  1: { level: PASSED, type: 'notice' },
  2: { level: LIMIT_WARING, type: 'warning' },
};

/** Holds a plan against the limits of what the shop can make. */
export class LimitCheckUtil extends NoInstance {
  /**
   * Marks the frames and corner posts with their levels.
   * @returns the level of the plan, for a line of an order that of its own windows
   */
  static checkPlan(plan: ProjectData, tip: (notice: NoticeData) => void): number {
    for (const frame of plan.frames)
      LimitCheckUtil.checkModule(frame, FrameUtil.retrievePartsInFrame(frame), plan, tip);
    for (const corner of plan.corners) {
      corner.passValidate = PASSED;
      LimitCheckUtil.checkModule(corner, [corner], plan, tip);
    }
    const levels = plan.ownModules.map(({ passValidate }) => passValidate);
    return levels.includes(FAILED) ? FAILED : Math.max(PASSED, ...levels);
  }

  /** After a part of a checked plan was hidden or shown. */
  static checkAgain(plan: ProjectData): void {
    const { notice } = ReferLogics.instance;
    notice.clearFindings();
    for (const module of plan.modules) if (module.passValidate !== FAILED) module.passValidate = PASSED;
    const check = (): number => LimitCheckUtil.checkPlan(plan, (finding) => notice.tip(finding));
    plan.passValidate = OpenPlan.within(plan, () => Memo.within(check));
  }

  /** The notices of a plan that was checked before it was opened. The plan stays as it is. */
  static findReasons(plan: ProjectData): readonly NoticeData[] {
    const found: NoticeData[] = [];
    const calculation = new ProjectCalculateCommand(plan);
    const work = (): void => {
      if (plan.needCalculate) withCoords(plan, 'a3d', () => calculation.calculateAll()); // limits go by sizes
      LimitCheckUtil.checkPlan(plan, (notice) => void found.push(notice));
    };
    Journal.record(() => OpenPlan.within(plan, work)).undo();
    return found;
  }

  private static checkModule(
    module: Module,
    parts: readonly PartData[],
    plan: ProjectData,
    tip: (notice: NoticeData) => void,
  ): void {
    if (module.passValidate === FAILED) return;
    const levels = [
      ...parts.map((part) => LimitCheckUtil.validateLimit(part, plan, tip)),
      LimitCheckUtil.checkRoom(module, plan, tip),
    ];
    module.passValidate = Math.max(module.passValidate, ...levels);
  }

  /**
   * Finds panes without room between their bars or for their holes, and bars without room between others: they can't be
   * made, and would be missing in the cut list.
   */
  private static checkRoom(module: Module, plan: ProjectData, tip: (notice: NoticeData) => void): number {
    const isWanted = ({ host, profile, visible }: PartFillData | PartSectionData): boolean =>
      host === module && visible && profile !== null;
    const told = new Set<string>();
    const tell = (part: PartData, reason: string): void => {
      const notice = new NoticeData(part, `${part.bale}：${part.label}${reason}`, 'warnErr', `${module.bale}限制`);
      tip(assign(notice, { sort: 1 }));
      told.add(part.bale);
    };
    for (const fill of plan.partsOf(PartUtil.FILLS).filter(isWanted)) {
      const holes = isPart(fill, PartCode.GLASS) ? fill.holeInfo : [];
      const isMade = holes.every((hole) => GlassHoleUtil.hasRoom(fill as PartGlassData, hole));
      if (!fill.layout.visible) tell(fill, '太窄，不能生成！');
      else if (!isMade) tell(fill, '小于其中的孔，不能加工！');
    }
    // Where one part lacks room its neighbours do, too: one of them is named.
    for (const bar of plan.partsOf(PartUtil.PLACED_BARS).filter(isWanted))
      if (!bar.layout.visible && !told.has(bar.bale)) tell(bar, '太窄，不能生成！');
    return told.size ? LIMIT_FAILED : PASSED;
  }

  /** How far a part goes: passed, with a warning, or beyond what can be made. */
  static validateLimit(part: PartData, plan: ProjectData, tip: (notice: NoticeData) => void): number {
    let level: number = PASSED;
    let type: NoticeType = 'notice';
    const origin = `${part.host?.bale ?? ''}限制`;
    const tell = (message: string, kind: NoticeType, sort: number): void =>
      tip(assign(new NoticeData(part, message, kind, origin), { sort }));
    for (const { formula, allow, notice } of part.template?.quotationLimits ?? []) {
      const { code, data, error } = VariableUtil.value(formula, part, plan);
      if (code === 400) tell(error!, 'error', 0);
      // Formulas answer yes as true, 1 or "1".
      if (data === undefined || code === 400 || Number(data) !== 1) continue;
      const rule = RULES[allow];
      if (rule) {
        level = Math.max(level, rule.level);
        ({ type } = rule);
      }
      tell(notice, type, 1);
    }
    return level;
  }
}
