import { randomBytes } from 'node:crypto';
import { Refusal } from '../../calls/Refusal';
import type { Member } from '../members/Members';
import { MAX_BYTES, readPicture } from '../picture';
import type { OrderParts, OrderRow, Orders } from './Orders';

const FOLDER = 'data/upload/order/';
const MOST = 20;

/** Pictures from the building sites, and other files that customers bring along. */
export class Photos {
  constructor(
    private readonly parts: OrderParts,
    private readonly orders: Orders,
  ) {}

  /** Names of an order's photos; the factory looks at those of the store. */
  of({ order_id, source }: OrderRow): string[] {
    const photos = this.parts.db.all<{ name: string }>(
      'SELECT name FROM photo WHERE order_id IN (?, ?) ORDER BY created, rowid',
      order_id,
      source,
    );
    return photos.map(({ name }) => name);
  }

  /** @param takesDocuments also PDF */
  add(order: OrderRow, files: readonly Buffer[], takesDocuments = false): void {
    if (files.length + this.of(order).length > MOST) throw new Refusal(`最多上传${MOST}个文件`);
    for (const file of files) {
      const isDocument = takesDocuments && file.length <= MAX_BYTES && file.toString('latin1', 0, 5) === '%PDF-';
      const { ending, type } = isDocument ? { ending: 'pdf', type: 'application/pdf' } : readPicture(file);
      this.store(order.order_id, `${randomBytes(16).toString('hex')}.${ending}`, type, file);
    }
  }

  store(orderID: number, name: string, type: string, body: Buffer): void {
    const { clock, db } = this.parts;
    db.insert('photo', { name, order_id: orderID, type, created: clock.now(), body });
  }

  upload(member: Member, orderID: string, files: readonly Buffer[]): string[] {
    return this.parts.db.transaction(() => {
      const order = this.orders.changeable(member, orderID);
      if (files.length === 0) throw new Refusal('请选择图片');
      this.add(order, files);
      return this.of(order);
    });
  }

  delete(member: Member, orderID: string, name: string): void {
    const order = this.orders.changeable(member, orderID);
    if (!this.of(order).includes(name)) throw new Refusal('图片不存在');
    this.parts.db.run('DELETE FROM photo WHERE name = ?', name);
  }

  /** @param path that names the order's store */
  file(path: string): { type: string; body: Buffer } | undefined {
    if (!path.startsWith(FOLDER)) return undefined;
    const [storeID, name] = path.slice(FOLDER.length).split('/');
    return this.parts.db.get(
      'SELECT type, body FROM photo JOIN orders USING (order_id) WHERE name = ? AND store_id = ?',
      name ?? '',
      storeID ?? '',
    );
  }
}
