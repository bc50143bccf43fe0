import type { Module } from '@edit/codes/kinds';
import { ValidateStateConsts } from '@edit/codes/ValidateStateConsts';
import { FrameUtil } from '@edit/document/frames/FrameUtil';
import type { PartData } from '@edit/document/parts/PartData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { NoticeData, type NoticeType } from '@edit/framework/messages/NoticeData';
import { assign } from '@edit/framework/records/assign';
import { VariableUtil } from '../formula/VariableUtil';

const { FAILED, LIMIT_FAILED, LIMIT_WARING, PASSED } = ValidateStateConsts;

/** By what the catalog allows: how far the part goes, and how the user is told. */
const RULES: Readonly<Record<number, { level: number; type: NoticeType }>> = {
  0: { level: LIMIT_FAILED, type: 'warnErr' },
  1: { level: PASSED, type: 'notice' },
  2: { level: LIMIT_WARING, type: 'warning' },
};

/** Holds a plan against the limits of what the shop can make. */
export class LimitCheckUtil extends NoInstance {
  /** Marks the frames and corner posts, and answers the level of the plan. */
  static checkPlan(plan: ProjectData, tip: (notice: NoticeData) => void): number {
    const levels = [
      ...plan.frames.map((frame) =>
        LimitCheckUtil.checkModule(frame, FrameUtil.retrievePartsInFrame(frame), plan, tip),
      ),
      ...plan.corners.map((corner) => {
        corner.passValidate = PASSED;
        return LimitCheckUtil.checkModule(corner, [corner], plan, tip);
      }),
    ];
    return levels.includes(FAILED) ? FAILED : Math.max(PASSED, ...levels);
  }

  private static checkModule(
    module: Module,
    parts: readonly PartData[],
    plan: ProjectData,
    tip: (notice: NoticeData) => void,
  ): number {
    if (module.passValidate !== FAILED) {
      const levels = [
        ...parts.map((part) => LimitCheckUtil.validateLimit(part, plan, tip)),
        LimitCheckUtil.checkFills(module, plan, tip),
      ];
      module.passValidate = Math.max(module.passValidate, ...levels);
    }
    return module.passValidate;
  }

  /** A pane that has no room between its bars is missing in the cut list, so the window can't be made. */
  private static checkFills(module: Module, plan: ProjectData, tip: (notice: NoticeData) => void): number {
    const missing = plan
      .partsOf(PartUtil.FILLS)
      .filter((fill) => fill.host === module && fill.visible && fill.profile && !fill.layout.visible);
    for (const fill of missing) {
      const message = `${fill.bale}：${fill.label}太窄，不能生成！`;
      tip(assign(new NoticeData(fill, message, 'warnErr', `${module.bale}限制`), { sort: 1 }));
    }
    return missing.length ? LIMIT_FAILED : PASSED;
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
