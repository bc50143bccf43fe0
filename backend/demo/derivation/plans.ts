/*
 * Reads the plan files that the editor has saved and derives from them the library models and the
 * customers' plans. Definitions without a file are dropped first, so the code after that may read
 * without checking. Models are read and summed up at once, while a stored plan reads its file only
 * when its scheme, record or picture is asked for. Both take their list fields from the same
 * summary, which keeps them in step with the drawing.
 */
import { existsSync, readFileSync } from 'node:fs';
import { PRODUCTS } from '../definitions/catalog';
import { ACCOUNTS, customers, STORE } from '../definitions/parties';
import { MODELS, PLANS, type PlanDefinition } from '../definitions/plans';
import type { DemoPlan, DemoRecord } from '../DemoStore';
import { publishedId } from '../models/deriveModels';
import { type PlanFile, planPicture } from '../painter/planPicture';
import type { DemoFiles } from './DemoFiles';

/** What lists say of a plan is taken from its own file, where the editor has summed it up. */
interface SummedPlan extends PlanFile, DemoRecord {
  readonly info: Readonly<Record<string, unknown>>;
}

/** In pixels; lists show them at half the size. */
const THUMBNAIL = 152;
const LIBRARY_PICTURE = 240;

const placeOf = (id: string, folder = 'plans'): URL => new URL(`../${folder}/${id}.json`, import.meta.url);
const readPlan = (id: string): string => readFileSync(placeOf(id), 'utf8');
/** A plan that isn't made yet is left out: `npm run seed` makes it with the rest of the store. */
const isMade = ({ id }: { id: string }): boolean => existsSync(placeOf(id));

/** By the keys of a plan's record: what the plan was drawn with, and the size of its hole in the wall. */
function summaryOf(plan: SummedPlan) {
  return {
    brand_id: plan.brandID,
    brand_name: plan.brandName,
    sys_id: plan.seriesID,
    sys_name: plan.seriesName,
    pro_id: plan.productID,
    pro_name: plan.productName,
    plan_l: plan.holeWidth,
    plan_h: plan.holeHeight,
    plan_w: plan.holeThickness,
  };
}

export function deriveModels(files: DemoFiles): DemoRecord[] {
  return MODELS.filter(isMade).map(({ category, id, leaves, name }, i) => {
    // The text is kept beside the parsed plan: the summary and the picture need the object, and
    // clients get the stored text itself rather than a new serialization.
    const text = readPlan(id);
    const plan = JSON.parse(text) as SummedPlan;
    // The sn falls along the list: with five models defined, the first made one gets 5 and the
    // next 4. Counting uses the filtered place, so a model that isn't made leaves no gap.
    return {
      id,
      planname: name,
      plan_img: files.picture(`model/${id}`, () => planPicture(plan, LIBRARY_PICTURE)),
      jsondata: files.add(`model/${id}.json`, 'application/json', () => Buffer.from(text)),
      ...summaryOf(plan),
      leaf_split: leaves,
      type_id: category,
      views: 0,
      sn: MODELS.length - i,
    };
  });
}

export function derivePlans(files: DemoFiles): DemoPlan[] {
  const known = new Map(customers().map((customer) => [customer.id, customer]));
  // The constructor uses the customer at once, so a plan that names an unknown customer throws
  // while the list is made.
  return PLANS.filter(isMade).map((plan) => new StoredPlan(plan, known.get(plan.customer)!, files));
}

/** Its file is read when the back end takes the plan into a new database. */
class StoredPlan implements DemoPlan {
  readonly id: string;
  readonly clerk_id: string;
  readonly folder: DemoPlan['folder'];
  readonly created: number;
  readonly picture: string;
  /**
   * Text of the plan's file once it has been read; scheme, record and picture all go through it,
   * so the disk is read once.
   */
  private text: string | undefined;

  constructor(
    private readonly definition: PlanDefinition,
    private readonly customer: ReturnType<typeof customers>[number],
    files: DemoFiles,
  ) {
    const { day, id } = definition;
    this.id = id;
    this.clerk_id = customer.clerk_id;
    const { folder } = definition;
    // Plans that name the same folder must share its id, which is that of the first plan in PLANS
    // with this folder. The search covers plans that aren't made too, so the id doesn't change
    // when they are.
    this.folder = folder ? { id: PLANS.find((plan) => plan.folder === folder)!.id, name: folder } : undefined;
    this.created = Date.parse(`${day}T16:30+08:00`) / 1000;
    // The arrow function puts off reading the scheme until the picture is first requested.
    this.picture = files.picture(`plan/${id}`, () => planPicture(JSON.parse(this.scheme) as PlanFile, THUMBNAIL));
  }

  get scheme(): string {
    return (this.text ??= readPlan(this.id));
  }

  get price(): string | undefined {
    // Unlike the scheme, the price isn't kept: each access looks at the disk again, and undefined
    // means that no price file exists.
    const place = placeOf(this.id, 'prices');
    return existsSync(place) ? readFileSync(place, 'utf8') : undefined;
  }

  get record(): DemoRecord {
    // The named fields are taken out so that they don't reach the record through the address
    // spread below; some appear there under other keys, such as mob_phone as customertel.
    const { create_time, client_sn, client_type, clerk_id, id, mob_phone, true_name, ...address } = this.customer;
    const account = ACCOUNTS.find((known) => known.clerk_id === clerk_id)!;
    const { truename } = account;
    const plan = JSON.parse(this.scheme) as SummedPlan;
    const { info } = plan;
    // Joins a list from the plan's info with commas: ['a', 'b'] becomes 'a,b'. The list must
    // exist, because undefined would throw here.
    const joined = (list: string): string => (info[list] as string[]).join();
    // Parsed anew on each access. The plan's product must still be in the catalogue, or the lookup
    // of pro_type throws; a plan without a price file is listed with price 0.
    return {
      planname: this.definition.name,
      yun3d_id: publishedId(this.id),
      customername: true_name,
      customertel: mob_phone,
      customerID: id,
      ...address,
      ...summaryOf(plan),
      pro_type: PRODUCTS.find((product) => product.id === plan.productID)!.pro_type,
      color_id: plan.colorIDs,
      color_name: plan.colorLabel,
      check_type: this.definition.state,
      shape: plan.shape,
      show_offer: plan.priceVisible,
      version: info.version,
      cntzs: info.numFanYarns,
      cntzb: info.numFanGlasses,
      glass_solutionInfo: joined('labelsFanGlass'),
      flyscreenInfo: joined('labelsFanYarn'),
      metalsGlassInfo: joined('labelsMetalGlass'),
      metalsFlyscreenInfo: joined('labelsMetalYarn'),
      price: this.price ? (JSON.parse(this.price) as { amount: number }).amount : 0,
      plan_num: plan.count,
      plan_acreage: plan.acreage,
      user_name: truename,
      service_store: STORE.store_name,
      edit_name: truename,
      edit_time: this.created,
    };
  }
}
