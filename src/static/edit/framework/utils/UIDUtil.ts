import { UUIDUtil } from './UUIDUtil';

/** Ids of new records, never one that this page has seen. */
export class UIDUtil {
  static readonly IDS = new Set<string>();

  static generate(): string {
    let id = UUIDUtil.createUID();
    while (UIDUtil.IDS.has(id)) id = UUIDUtil.createUID();
    UIDUtil.IDS.add(id);
    return id;
  }

  /** A new id that isn't noted as seen. */
  static createUID(): string {
    return UUIDUtil.createUID();
  }

  static regist(id: string): void {
    UIDUtil.IDS.add(id);
  }
}
