import type { Backend } from '../calls/Endpoint';
import { Refusal } from '../calls/Refusal';
import { stock } from '../state/stock';
import { Faults, isMeant } from './Faults';
import type { Body } from './readBody';

interface Seen {
  readonly name: string;
  readonly form: string;
  readonly fields: Record<string, unknown>;
  readonly time: number;
}

const SECRETS = new Set(['key', 'getkey', 'password', 'oPassword', 'password_confirm', 'member_passwd', 'verify']);
const KEPT = 1000;

/** Lets tests change and read the state. It exists in test mode only. */
export class TestControls {
  readonly faults = new Faults();
  private readonly seen: Seen[] = [];

  constructor(private readonly backend: Backend) {}

  note(name: string, { form, values }: Body): void {
    const fields = [...values].map(([field, value]) => [field, SECRETS.has(field) ? '***' : value] as const);
    this.seen.push({ name, form, fields: Object.fromEntries(fields), time: this.backend.clock.now() });
    if (this.seen.length > KEPT) this.seen.shift();
  }

  /** @param path behind the controls' own */
  answer(method: string, path: string, query: URLSearchParams, wish: Readonly<Record<string, unknown>>): unknown {
    const { clock, codes, db, members, orders, releases, sessions } = this.backend;
    const [subject, id] = path.split('/');
    switch (`${method} ${subject}`) {
      case 'POST faults':
        return { id: this.faults.add(wish).id };
      case 'GET faults':
        return this.faults.list();
      case 'DELETE faults':
        this.faults.remove(id === undefined ? undefined : Number(id));
        return {};
      case 'GET requests': {
        const match = query.get('match') ?? '*';
        return this.seen.filter(({ name }) => isMeant(match, name));
      }
      case 'DELETE requests':
        return this.seen.splice(0); // in one step, so that none gets lost between
      case 'POST reset':
        db.clear();
        stock(this.backend);
        clock.shift = 0;
        members.unlock();
        this.faults.remove();
        releases.publish();
        return {};
      case 'POST releases':
        releases.publish(wish);
        return {};
      case 'POST clock':
        clock.shift += Number(wish.add) || 0;
        return { time: clock.now() };
      case 'POST expire':
        sessions.close(typeof wish.member === 'string' ? wish.member : '');
        return {};
      case 'GET codes':
        return { code: codes.newest(query.get('mobile') ?? '')?.code ?? '' };
      case 'POST orders':
        orders.steps.steer(Number(id), wish);
        return {};
      default:
        throw new Refusal('no such control');
    }
  }
}
