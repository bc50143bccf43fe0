import { NoInstance } from '@edit/framework/core/NoInstance';
import { Journal } from '@edit/framework/records/Journal';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { DateTextUtil } from '@edit/framework/utils/DateTextUtil';
import { OpenPlan } from './OpenPlan';
import type { ProjectData } from './ProjectData';

/** Characters that a log may have before it is pruned. */
const LONG = 10_000;
const KEPT_DAYS = 14;

/** The plan's log of who did what to it, one line for each event. It is stored with the plan. */
export class OperationUtil extends NoInstance {
  static record(text: string, plan: ProjectData | null = OpenPlan.data, now = new Date()): void {
    if (!plan) return;
    const time = DateTextUtil.format(now, 'YYYY-MM-DD HH:MI:SS');
    const line = `[${time}]操作人：${DWConfig.instance.userName} ${text}\n`;
    Journal.aside(() => void (plan.operation += line));
  }

  /** Logs what a command does, each time it is done, and each time it is undone. */
  static recordEdit(text: string, plan: ProjectData | null = OpenPlan.data): void {
    Journal.write(
      () => OperationUtil.record(text, plan),
      () => OperationUtil.record(`撤销:${text}`, plan),
      null,
    );
  }

  /** Drops the lines before the last two weeks from the start of a long log. */
  static clearHistory(plan: ProjectData | null = OpenPlan.data, now = new Date()): void {
    if (!plan || plan.operation.length <= LONG) return;
    const oldest = new Date(now);
    oldest.setDate(oldest.getDate() - KEPT_DAYS);
    const lines = plan.operation.split('\n');
    const first = lines.findIndex((line) => OperationUtil.getTime(line) >= oldest.getTime());
    plan.operation = first < 0 ? '' : lines.slice(first).join('\n');
  }

  /** When the line was written, in ms; not a number for a line without a readable time. */
  static getTime(line: string): number {
    const [, ...parts] = /^.(\d{4})-(\d{2})-(\d{2}) (\d{2}):(\d{2}):(\d{2})\]/.exec(line) ?? [];
    const [year, month, day, hours, minutes, seconds] = parts.map(Number);
    return year === undefined ? NaN : new Date(year, month! - 1, day, hours, minutes, seconds).getTime();
  }
}
