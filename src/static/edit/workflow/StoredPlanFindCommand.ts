import { type JsonMap, parseMap } from '@edit/framework/records/VO';
import { LoadDataCommand } from '@edit/server/http/LoadDataCommand';
import type { Reply } from '@edit/server/http/Reply';

/**
 * Asks whether the server has a plan exactly as a file says. Where nobody knows whether an earlier save has arrived, the plan
 * would be there twice if it was saved once more.
 */
export class StoredPlanFindCommand extends LoadDataCommand {
  /** What the server says of it; null when it has none like it. */
  found: JsonMap | null = null;
  /** Plans that weren't looked at yet. */
  private ids: string[] | null;

  /** @param id of the plan, if it is known; else all of its name are looked at */
  constructor(
    private readonly file: JsonMap,
    id = '',
  ) {
    super({ revokable: false });
    this.ids = id ? [id] : null;
  }

  override processExecute(): void {
    if (this.ids) this.askNext();
    else this.processCall('userplan/list', { planname: String(this.file.label) });
  }

  private askNext(): void {
    const id = this.found ? undefined : this.ids!.shift();
    if (id) this.processCall('userplan/getone', { id });
    else this.commandEnd();
  }

  override processResult({ datas }: Reply): void {
    const answer = parseMap(datas) ?? {};
    if (!this.ids) this.ids = ((answer.list ?? []) as readonly JsonMap[]).map(({ id }) => String(id));
    else if (this.isSame(parseMap(answer.jsondata))) this.found = answer;
    this.askNext();
  }

  /** The file has more than the design: what lists show of the plan. */
  private isSame(design: JsonMap | null): boolean {
    if (!design?.parts) return false;
    return Object.entries(design).every(([key, value]) => JSON.stringify(value) === JSON.stringify(this.file[key]));
  }

  // Without an answer the plan stays on the device.
  override processError(): void {}
  override processFault(): void {}
  override processEmpty(): void {}
  override processParse(): void {}
}
