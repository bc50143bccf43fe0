import { randomBytes } from 'node:crypto';
import { isRemark } from '../../../src/shared/plans/isRemark';
import { addFile } from '../addFile';
import type { Db } from '../Db';
import { FILE_KEYS, type PlanFile, priceOf, SHEETS } from './planFiles';
import { type PlanPicture, PlanPictures } from './PlanPictures';
import { PlanRows } from './PlanRows';

const UPLOADS = 'data/upload/';
const FOLDER = `${UPLOADS}plan/`;
const NO_FILES = Object.fromEntries(FILE_KEYS.map((key) => [key, '']));

const newPath = (ending: string): string => `${FOLDER}${randomBytes(16).toString('hex')}.${ending}`;

interface StoredFile {
  readonly plan: number;
  readonly key: string;
  readonly type: string;
  readonly body: Buffer;
}

/** In pixels. */
const LIST_PICTURE = 152;
const LARGE_PICTURE = 560;

/** Stands for a picture that no editor has sent: without content, it is drawn when it is first requested. */
export const UNDRAWN = { key: 'plan_img', type: 'image/png', ending: 'png', body: Buffer.alloc(0) };

/** Pictures and sheets of the plans. Every file has a new name: no cache may answer with an old price. */
export class PlanFileStore {
  private readonly listPictures = new PlanPictures(LIST_PICTURE);
  /** Of plans for which no editor has sent one. */
  private readonly largePictures = new PlanPictures(LARGE_PICTURE);

  constructor(
    private readonly db: Db,
    /** Stands in front of the files' paths. */
    private readonly base: string,
  ) {}

  /** Of a plan, by their keys. */
  addressesOf(plan: number): Record<string, string> {
    const files = this.db.all<{ key: string; path: string }>('SELECT key, path FROM plan_file WHERE plan = ?', plan);
    return { ...NO_FILES, ...Object.fromEntries(files.map(({ key, path }) => [key, this.base + path])) };
  }

  /** Paths of a plan's photos, without the server's address, which may change. */
  pathsOf(photos: unknown): string[] | undefined {
    if (!Array.isArray(photos)) return undefined;
    return photos.map(String).map((photo) => (photo.startsWith(this.base) ? photo.slice(this.base.length) : photo));
  }

  photosAt(paths: unknown): string[] | undefined {
    return this.pathsOf(paths)?.map((path) => (path.startsWith(UPLOADS) ? this.base + path : path));
  }

  /**
   * A picture or sheet of a plan.
   * @param isLarge the picture as the editor has sent it, with dimensions; else the one for lists
   */
  open(path: string, isLarge = false): PlanPicture | undefined {
    const file = this.db.get<StoredFile>(
      'SELECT plan, key, type, body FROM plan_file JOIN content ON id = content WHERE path = ?',
      path,
    );
    if (file?.key !== UNDRAWN.key || (isLarge && file.body.length)) return file;
    const pictures = isLarge ? this.largePictures : this.listPictures;
    return pictures.find(path, () => new PlanRows(this.db).drawing(file.plan)) ?? file;
  }

  /** Address of the picture that the editor has sent, with dimensions. */
  sketchOf(plan: number): string | undefined {
    const isSent = Boolean(this.find(plan, UNDRAWN.key)?.body.length);
    return isSent ? `${this.addressesOf(plan)[UNDRAWN.key]}?large` : undefined;
  }

  /** A price sheet or the answers to order questions, as the editor sent them. */
  sheet(plan: number, key: string): unknown {
    const file = this.find(plan, key);
    return file && JSON.parse(Buffer.from(file.body).toString());
  }

  add(plan: number, { body, ending, key, type }: PlanFile, path = newPath(ending)): void {
    addFile(this.db, 'plan_file', { path, plan, key, type, body });
  }

  /** Replaces a plan's files by those of a save. Without a price the last sheet stays; a missing picture is deleted. */
  replace(plan: number, files: readonly PlanFile[]): void {
    const kept = Object.keys(SHEETS).filter((key) => !files.some((file) => file.key === key));
    this.db.run(
      'DELETE FROM plan_file WHERE plan = ? AND key NOT IN (SELECT value FROM json_each(?))',
      plan,
      JSON.stringify(kept),
    );
    for (const file of files) this.add(plan, file);
  }

  /** Puts a file in the place of the plan's present one. */
  replaceOne(plan: number, file: PlanFile): void {
    this.db.run('DELETE FROM plan_file WHERE plan = ? AND key = ?', plan, file.key);
    this.add(plan, file);
  }

  remove(plan: number, ...keys: readonly string[]): void {
    this.db.run(
      'DELETE FROM plan_file WHERE plan = ? AND key IN (SELECT value FROM json_each(?))',
      plan,
      JSON.stringify(keys),
    );
  }

  copy(from: number, to: number): void {
    this.db.run(
      `INSERT INTO plan_file (path, plan, key, type, content)
       SELECT path, ?, key, type, content FROM plan_file WHERE plan = ?`,
      to,
      from,
    );
  }

  /** Removes remarks about the opening from the answers. */
  leaveRemarks(plan: number): void {
    const answers = this.sheet(plan, 'order_file');
    if (!Array.isArray(answers)) return;
    const left = answers.map((answer: object) => (isRemark(answer) ? { ...answer, value: '' } : answer));
    const body = Buffer.from(JSON.stringify(left));
    this.replaceOne(plan, { key: 'order_file', type: 'application/json', ending: 'json', body });
  }

  /** Leaves in a copy's price sheet only the parts that it shows. @returns what they cost; null without a sheet */
  splitPrices(plan: number, hosts: readonly string[]): number | null {
    this.splitSheet(plan, 'pricejson_store_file', hosts);
    return this.splitSheet(plan, 'pricejson_file', hosts);
  }

  private splitSheet(plan: number, key: string, hosts: readonly string[]): number | null {
    const file = this.find(plan, key);
    if (!file) return null;
    const { amount, text } = priceOf(Buffer.from(file.body).toString(), hosts);
    this.replaceOne(plan, { key, type: 'application/json', ending: 'json', body: Buffer.from(text) });
    return amount;
  }

  private find(plan: number, key: string): { body: Buffer } | undefined {
    return this.db.get('SELECT body FROM plan_file JOIN content ON id = content WHERE plan = ? AND key = ?', plan, key);
  }
}
