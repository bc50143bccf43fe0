import { randomBytes } from 'node:crypto';
import type { Catalog } from '../../Catalog';
import { addFile } from '../addFile';
import { type Db, recordOf } from '../Db';
import { readPicture } from '../picture';
import type { Models, PublishedModel } from './Models';
import { type PriceSheet, sheetForCustomers } from './planFiles';
import { type PlanPicture, PlanPictures } from './PlanPictures';
import type { Plans } from './Plans';

export const MODELS = 'data/upload/model/';
const WALLS = 'data/upload/wall/';
const PRICES = 'data/upload/price/';

/** Beside the files of a model in the window library, with the model's version: it may be published anew. */
const LIST_PICTURE = /^list\d+\.png$/;

/** Of a plan's `show_offer`. */
const PRICED = 2;

/** The version of a model that came with the copy of a plan. */
export const UNPUBLISHED = 0;

/** Files that browsers load of published models, and photos of the walls that windows go into. */
export class ModelFiles {
  private readonly listPictures = new PlanPictures(240);

  constructor(
    private readonly db: Db,
    private readonly catalog: Catalog,
    private readonly models: Pick<Models, 'find' | 'planOf'>,
    private readonly plans: Plans,
  ) {}

  /** Address of a model's price sheet for customers; empty if the plan hides its price. */
  priceOf(published: PublishedModel): string {
    return this.priceSheet(published) ? `${this.catalog.base}${PRICES}${published.id}.json` : '';
  }

  /** The price sheet without the parts that are for the store alone. */
  private priceSheet(published: PublishedModel | undefined): PlanPicture | undefined {
    const plan = published && this.models.planOf(published);
    if (!plan || Number(recordOf(plan).show_offer) !== PRICED) return undefined;
    const sheet = this.plans.files.sheet(plan.id, 'pricejson_file') as PriceSheet | undefined;
    return sheet ? { type: 'application/json', body: Buffer.from(sheetForCustomers(sheet)) } : undefined;
  }

  /** A photo of the wall that a window goes into. @returns its address */
  addWall(picture: Buffer): string {
    const { body, ending, type } = readPicture(picture);
    const path = `${WALLS}${randomBytes(16).toString('hex')}.${ending}`;
    addFile(this.db, 'upload', { path, type, body });
    return this.catalog.base + path;
  }

  open(path: string): PlanPicture | undefined {
    if (path.startsWith(PRICES)) return this.priceSheet(this.models.find(path.slice(PRICES.length, -'.json'.length)));
    const file = this.uploaded(path);
    if (file) return file;
    const [folder, name] = splitPath(path);
    if (LIST_PICTURE.test(name)) return this.listPicture(path, folder); // those of the demo have other folders
    if (!path.startsWith(MODELS)) return undefined;
    const copy = this.db.get<{ source: string | null }>(
      "SELECT json_extract(record, '$.source') AS source FROM model WHERE folder = ? AND version = ?",
      folder,
      UNPUBLISHED,
    );
    return copy?.source ? this.catalog.files.get(splitPath(copy.source)[0] + name) : undefined;
  }

  private uploaded(path: string): { type: string; body: Buffer } | undefined {
    return this.db.get('SELECT type, body FROM upload JOIN content ON id = content WHERE path = ?', path);
  }

  private listPicture(path: string, folder: string): PlanPicture | undefined {
    const drawing = this.uploaded(`${folder}plan.json`);
    return (
      (drawing && this.listPictures.find(path, () => drawing.body.toString())) ?? this.uploaded(`${folder}thumb.jpg`)
    );
  }
}

/** At the last "/", which stays with the folder. */
export function splitPath(path: string): [folder: string, name: string] {
  const end = path.lastIndexOf('/') + 1;
  return [path.slice(0, end), path.slice(end)];
}
