import type { Command } from '@edit/framework/commands/Command';
import { Logger } from '@edit/framework/messages/Logger';
import { NoticeData, type NoticeSubject } from '@edit/framework/messages/NoticeData';
import type { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import { type JsonMap, parseMap, type VO } from '@edit/framework/records/VO';
import { LoadDataCommand } from '../http/LoadDataCommand';
import type { Reply } from '../http/Reply';
import type { Fields } from '../http/request';
import { completeLacking, isComing, isLacking, markComing, markLacking, whenWhole } from '../lacking';
import { runLoads } from '../runLoads';

/** What has come. */
export interface Arrival<T, Q> {
  readonly query: Q;
  /** In the server's order. A record that was there before stands in the place of its copy. */
  readonly records: readonly T[];
  /** What the server sent for each of them. */
  readonly raws: readonly JsonMap[];
  /** Those that weren't there before, or weren't whole. */
  readonly fresh: readonly T[];
  /** The whole payload: some calls send more than the list. */
  readonly datas: JsonMap;
}

/** How one kind of catalog records is loaded. */
export interface CatalogSource<T extends VO, Q> {
  /** Below the "api/" of the store's server. */
  readonly path: string;
  /** What to ask for. None when nothing is missing: then nothing is sent, and the load goes on to what follows. */
  readonly fields: (query: Q) => Fields | null;
  /** The payload is the list itself instead of having one. */
  readonly bare?: boolean;
  /** A record without what it needs gives none, or fails; it is left out. */
  readonly build: (raw: JsonMap, query: Q) => T | null;
  /** Where the records stay for the session, one for an id. Some kinds only belong to another record. */
  readonly holder?: () => KeyedCollection<T>;
  /** What happens to a record that is there already: it stays as it is, takes over the new fields, or makes room. */
  readonly held?: 'kept' | 'refreshed' | 'replaced';
  /** The records hold what is loaded beside them: one that lacked something is replaced by a new one. */
  readonly builtIn?: boolean;
  /** Whether a reply will do that was kept. As a rule it will. */
  readonly cache?: boolean;
  readonly seconds?: number;
  /** Offers the records, once they are whole. Called when the server has sent a list, be it an empty one. */
  readonly assign?: (arrival: Arrival<T, Q>) => void;
  /** What the records need beside them; the load ends after these. */
  readonly follow?: (arrival: Arrival<T, Q>) => readonly Command[];
  /** Nobody waits for these: records can be worked with before their pictures have come. */
  readonly pictures?: (arrival: Arrival<T, Q>) => readonly Command[];
  /** Lets the whole list be loaded again, after some of that has been lost on its way. */
  readonly reopen?: (query: Q) => void;
  /** For the list of notices when the server can't be reached, and the record that it is about. */
  readonly failure?: string;
  readonly subject?: (query: Q) => NoticeSubject | null;
}

/** Loads the records of one kind. Each kind is a row of a table, and has a class of its own for its callers. */
export class CatalogLoadCommand<T extends VO, Q> extends LoadDataCommand {
  /** @param list gets the records, in place of what it held */
  constructor(
    protected readonly source: CatalogSource<T, Q>,
    protected readonly query: Q,
    private readonly list: T[] | null = null,
  ) {
    super({ revokable: false });
  }

  override processExecute(): void | Promise<void> {
    const { path, seconds, cache = true } = this.source;
    const fields = this.source.fields(this.query);
    if (!fields) return this.finish(this.enter([], {}));
    this.processLoad(`${this.config.erpHost}api/${path}`, fields, { timeoutSec: seconds, cache, shared: true });
  }

  override async processResult(reply: Reply): Promise<void> {
    const { source } = this;
    const datas = this.payloadOf(reply);
    const payload = parseMap(datas) ?? {};
    const sent = source.bare ? datas : payload.list;
    const arrival = this.enter(Array.isArray(sent) ? sent : [], payload);
    await this.finish(arrival, () => {
      if (sent != null) source.assign?.(arrival);
      this.list?.splice(0, this.list.length, ...arrival.records);
    });
  }

  override processFault(failure: unknown): void {
    super.processFault(failure);
    this.noticeFailure();
  }

  protected noticeFailure(): void {
    const { failure, subject } = this.source;
    if (failure) this.logics.notice.tip(new NoticeData(subject?.(this.query), failure, 'warning', '建库'));
  }

  /** @param offer only once the records are whole: what is offered can be chosen at once */
  protected async finish(arrival: Arrival<T, Q>, offer?: () => void): Promise<void> {
    const { held = 'kept' } = this.source;
    const { records, fresh } = arrival;
    const work = this.complete(arrival);
    markComing(fresh, work);
    const commands = await work;
    let isLost = commands.some((command) => 'lost' in command && command.lost);
    if (isLost) markLacking(...records);
    // Another load may have brought them, and still be at it. What is refreshed has counted as new here too.
    if (held === 'kept') {
      await whenWhole(records);
      isLost ||= records.some(isLacking);
    }
    offer?.();
    if (!isLost) return;
    this.lost = true;
    this.source.reopen?.(this.query);
  }

  /** Loads what the records need beside them, and answers the commands that did. */
  protected async complete(arrival: Arrival<T, Q>): Promise<readonly Command[]> {
    const { unasked, source } = this;
    const commands = source.follow?.(arrival) ?? [];
    const work = runLoads(commands, { unasked });
    void runLoads(source.pictures?.(arrival) ?? [], { unasked });
    await work;
    return commands;
  }

  private enter(sent: readonly JsonMap[], datas: JsonMap): Arrival<T, Q> {
    const holder = this.source.holder?.();
    const { held: rule = 'kept', builtIn = false } = this.source;
    const [records, raws, fresh]: [T[], JsonMap[], T[]] = [[], [], []];
    for (const raw of sent) {
      let record = this.build(raw);
      if (!record) continue;
      const held = holder?.get(record.id);
      const isFresh = !held || completeLacking(held) || (rule === 'refreshed' && isComing(held));
      if (!held || rule === 'replaced' || (isFresh && builtIn)) holder?.set(record.id, record);
      else {
        if (rule === 'refreshed') held.parse(record.raw);
        record = held;
      }
      if (isFresh) fresh.push(record);
      records.push(record);
      raws.push(raw);
    }
    return { query: this.query, records, raws, fresh, datas };
  }

  private build(raw: JsonMap): T | null {
    try {
      return this.source.build(raw, this.query);
    } catch (error) {
      Logger.log(`${this.className}: ${String(error)}`);
      return null;
    }
  }
}
