import { errorOf, isSuccess, type ReplyEnvelope, type Result } from '../requests/plusHttp';
import { toast } from '../tooler';
import type { OrderCounts } from './records';

/** How many orders the tabs of a list hold. Only the answer to the last request counts. A refusal changes nothing. */
export class StateCounts {
  values: OrderCounts = {};
  /** The counts couldn't be loaded: `retry` tries again. */
  private isMissing = false;
  private asked = 0;

  /** @param tellsRefusal most lists do without counts in silence */
  constructor(
    private readonly ask: () => Result<ReplyEnvelope<OrderCounts>>,
    private readonly tellsRefusal = false,
  ) {}

  async load(): Promise<void> {
    const question = ++this.asked;
    const reply = await this.ask();
    if (question !== this.asked) return;
    this.isMissing = !reply;
    if (!reply) return;
    if (isSuccess(reply.data)) this.values = reply.data.datas ?? {};
    else if (this.tellsRefusal) toast(errorOf(reply.data));
  }

  retry(): void {
    if (this.isMissing) void this.load();
  }

  of(key: string | number): number {
    return Number(this.values[key]) || 0;
  }

  sum(...keys: (string | number)[]): number {
    return keys.reduce<number>((sum, key) => sum + this.of(key), 0);
  }
}
