import { MaterialUtil } from '@edit/catalog/materials/MaterialUtil';
import { ValidateStateConsts } from '@edit/codes/ValidateStateConsts';
import { OrderOptionUtil } from '@edit/document/parts/OrderOptionUtil';
import type { PriceData } from '@edit/document/plan/PriceData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import type { JsonMap } from '@edit/framework/records/VO';
import type { DWConfig } from '@edit/framework/session/DWConfig';
import { flashvars } from '@edit/framework/session/flashvars';
import { RunMode } from '@edit/framework/session/RunMode';
import { Base64Util } from '@edit/framework/utils/Base64Util';
import type { Fields } from '@edit/server/http/request';
import { withoutEmpty } from '../orders/OrderUpdateCommand';
import { isHere, type PlanPictures } from './pictures';
import { seriesFields } from './seriesFields';
import { sizeFields } from './sizeFields';

const WINDOW = '20';
/** A plan that was made in this editor. */
const ORIGIN = 2;

const encode = (value: object): string => Base64Util.encode(JSON.stringify(value, null, 2));

/** What follows "base64," in a data URL. */
const bytesOf = (url: string | null): string => url?.split('base64,')[1] ?? '';

/**
 * Everything that the servers keep of a plan.
 * @param price the sheet to store; none for a plan that wasn't checked
 */
export function planFields(
  plan: ProjectData,
  config: DWConfig,
  pictures: PlanPictures,
  price: JsonMap | null,
  saveAs: boolean,
): Fields {
  const { customer, intentionID, isPlacable, store } = situationOf(config, saveAs);
  const file = plan.toJSONObject();
  if (plan.cuts) file.cuts = plan.cuts;
  const text = encode(file);
  const name = plan.user || (isPlacable ? customer.label : '');
  const listed = config.customer.list.find(({ customerID }) => customerID === customer.customerID);
  const info = (file.info ?? {}) as Record<string, readonly string[] | undefined>;
  const options = plan.modules.flatMap((module) => module.orderOptions ?? []);
  const isPlatform = config.runMode === RunMode.CVN;
  return {
    planname: isPlatform ? Base64Util.encode(plan.label) : plan.label,
    customername: name,
    customertel: plan.tel || (isPlacable ? customer.tel : ''),
    plan_type: plan.planType,
    ...withoutEmpty({ parent_id: plan.parentId }),
    // A name that was changed by hand stands for another customer.
    customerid: listed && listed.label !== name ? '' : customer.customerID,
    holeList: plan.holeList.filter((photo) => !isHere(photo)),
    ...(isPlacable && peopleFields(config)),
    user_id: store?.memberID,
    distribution_id: store?.channelID,
    store_id: store?.companyID,
    version: plan.version,
    shape: plan.frameShape,
    intension_id: intentionID,
    origin: ORIGIN,
    ...catalogFields(plan, config),
    schemeJSON: text,
    budgetJSON: text,
    ...sizeFields(plan),
    width: plan.holeThickness,
    // A window that can't be made has no price, also with lines that the user has added.
    price: plan.passValidate === ValidateStateConsts.FAILED ? 0 : plan.totalPrice,
    priceVisible: plan.priceVisible,
    install: plan.install,
    cntzs: plan.yarnCount,
    cntzb: plan.glassActiveCount,
    glass_solutionInfo: info.labelsFanGlass?.join() ?? '',
    flyscreenInfo: info.labelsFanYarn?.join() ?? '',
    metalsGlassInfo: info.labelsMetalGlass?.join() ?? '',
    metalsFlyscreenInfo: info.labelsMetalYarn?.join() ?? '',
    topviewBytes: bytesOf(pictures.planform),
    thumbBytes: bytesOf(pictures.thumb),
    ...(plan.mainFrame?.bordure && { coveringBytes: bytesOf(pictures.casing) }),
    orderJSON: encode(OrderOptionUtil.exportRaws(plan, options)),
    ...(price && { priceJSON: encode(price) }),
    ...(price && isPlatform && plan.priceForStore && { priceForStoreJSON: encode(sheetOf(plan, plan.priceForStore)) }),
    ...(isPlatform ? platformFields(plan, saveAs || !config.yun.isMine) : !saveAs && withoutEmpty({ editid: plan.id })),
  };
}

/** A sheet that was loaded doesn't know its plan yet. */
export function sheetOf(plan: ProjectData, sheet: PriceData): JsonMap {
  sheet.project = plan;
  return sheet.toJSONObject();
}

/** A copy isn't in the order that is open: it says itself whom it is for. */
function situationOf({ customer, order, store }: DWConfig, saveAs: boolean) {
  const isPlacable = order.placable || saveAs;
  return { customer: customer.data!, store: store.data, isPlacable, intentionID: order.intentionID };
}

function platformFields({ id, sourcetype }: ProjectData, isNew: boolean): Fields {
  return {
    ...(!isNew && withoutEmpty({ planid: id })),
    sourcetype,
    app: 'userplan',
    fnn: 'create',
    key: flashvars.key,
  };
}

/** Whom a plan outside an order is for, and who sells it. */
function peopleFields({ customer: { data: customer }, dealer: { data: dealer } }: DWConfig): Fields {
  return withoutEmpty({
    province_id: customer?.provinceID,
    city_id: customer?.cityID,
    area_id: customer?.areaID,
    area_info: customer?.areaInfo,
    community_id: customer?.communityID,
    community_name: customer?.communityName,
    house_number: customer?.houseNumber,
    element_number: customer?.elementNumber,
    room_number: customer?.roomNumber,
    project_address: customer?.projectAddress,
    service_id: dealer?.storeID,
    service_name: dealer?.sellerName,
    service_phone: dealer?.sellerTel,
    province_id_s: dealer?.provinceID,
    city_id_s: dealer?.cityID,
    area_id_s: dealer?.areaID,
    addr_info_s: dealer?.address,
  });
}

function catalogFields({ currHost: host }: ProjectData, config: DWConfig): Fields {
  const chosen = { bom: config.bom.data, brand: config.brand.data, product: config.product.data };
  const series = host ?? chosen;
  const defaults = [MaterialUtil.retrieveDefaultA(), MaterialUtil.retrieveDefaultB()];
  const third = host?.colors.z;
  return {
    ...seriesFields(series),
    pro_type: series.product?.type ?? WINDOW,
    color_id: host ? host.colors.ids : defaults.map((colour) => colour?.id ?? '').join(),
    color_name: host ? host.colors.lables : defaults.map((colour) => colour?.label ?? '').join(),
    ...(third && { colorZ_id: third.id, colorZ_name: third.label }),
  };
}
