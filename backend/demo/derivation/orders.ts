/*
 * Builds the order records and the sample windows from their definitions. An order joins its
 * definition with its customer's contact data and with a clerk or the store as owner; its id and
 * time of day follow from its place in the list, so the same definitions give the same orders on
 * every run. Sample windows copy the plan's data from the model records passed in, so the models
 * must be derived first.
 */
import { pick } from '../../../src/static/edit/framework/records/pick';
import { FILES } from '../addresses';
import { FACTORY_ORDERS, type OrderDefinition, ORDERS, SAMPLE_WINDOWS } from '../definitions/orders';
import { ACCOUNTS, customers, STORE } from '../definitions/parties';
import type { DemoOrder, DemoRecord } from '../DemoStore';

/**
 * Ids count up from here through the store's orders and then the factory's. An order's source is a
 * place in that joined list: source 2 means order 7003. Inserting an order anywhere but at the end
 * shifts later ids and can break such references.
 */
const FIRST_ID = 7001;

const CLERK = ACCOUNTS.find(({ name }) => name === 'clerk')!;

function derive(order: OrderDefinition, i: number, id: number): DemoOrder {
  const { customer, day, photos = [], state } = order;
  const {
    id: buyer_id,
    mob_phone,
    project_address,
    true_name,
    ...place
  } = customers().find(({ id }) => id === customer)!;
  // A customer without a province gets empty region fields, so the record has these keys either
  // way.
  const region = 'province_id' in place ? place : { province_id: '', city_id: '', area_id: '' };
  const owner = order.byClerk ? CLERK.clerk_id : STORE.member_id;
  // Spreads the orders over the day by their place: hours run from 09 to 16, minutes from 10 to
  // 59. Order 10 gets hour 9 + 2 and minute 10 + 20, so 11:30. The fixed offset makes the result,
  // in seconds, independent of the machine's time zone.
  const created = Date.parse(`${day}T${String(9 + (i % 8)).padStart(2, '0')}:${10 + ((i * 7) % 50)}+08:00`) / 1000;
  // Photo paths are built here in the form that DemoFiles.photo returns, but nothing is
  // registered. A rejection is dated one day, 86400 seconds, after the order.
  return {
    id: String(id),
    state,
    isFactory: id >= FIRST_ID + ORDERS.length,
    clerk_id: owner,
    created,
    isIntention: order.isIntention === true,
    source: order.source === undefined ? null : String(FIRST_ID + order.source),
    plans: order.plans ?? [],
    deleted: order.deleted ?? [],
    count: order.count ?? 1,
    photos: photos.map((name) => `${FILES}photo/${name}.jpg`),
    record: {
      project_name: place.community_name,
      buyer_id,
      buyer_name: true_name,
      buyer_phone: mob_phone,
      community_name: place.community_name,
      ...pick(region, 'province_id', 'city_id', 'area_id'),
      address: project_address,
      order_message: order.message ?? '',
      ...(order.site && { site: order.site }),
      ...(order.reason && { reject_message: order.reason, reject_time: created + 86400 }),
      ...(order.confirmation && { storeConfirm_order: order.confirmation }),
      ...(state === '000' && { delete_state: '1' }),
    },
  };
}

export function deriveOrders(): DemoOrder[] {
  return [...ORDERS, ...FACTORY_ORDERS].map((order, i) => derive(order, i, FIRST_ID + i));
}

export function deriveSampleWindows(models: readonly DemoRecord[]): DemoRecord[] {
  return SAMPLE_WINDOWS.flatMap(({ guid, id, model, site }) => {
    const shown = models.find((known) => known.id === model);
    // A window whose model is absent from the list is left out, since its plan fields would have
    // no source.
    if (!shown) return [];
    return [
      {
        id,
        guid,
        site,
        plan_id: model,
        plan_name: shown.planname,
        ...pick(shown, 'brand_id', 'brand_name', 'sys_id', 'sys_name', 'pro_id', 'pro_name'),
        service_store: STORE.store_name,
        service_name: STORE.seller_name,
        service_phone: STORE.store_phone,
        reciver_info_s: `${STORE.area_info} ${STORE.store_address}`,
      },
    ];
  });
}
