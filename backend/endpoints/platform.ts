import { type Call, change, type Endpoints, Extended } from '../calls/Endpoint';
import { LONGEST } from '../calls/Fields';
import { Refusal } from '../calls/Refusal';
import { type ModelFile, readPackage } from '../state/plans/modelPackage';
import { PLATFORM_CUSTOMERS } from './customers';
import { list } from './lists';
import { STORE_ORDERS } from './orders';
import { PREVIEW } from './preview';
import { PLAN_LIMIT, deletePlan, listPlans, openPlan, store } from './shared';
import { SHOWROOM } from './showroom';
import { TUTORIALS } from './tutorials';

/** Base64 makes files a third longer, in bytes. */
const PICTURE_LIMIT = 14 * 2 ** 20;
const MODEL_LIMIT = 100 * 2 ** 20;

function savePlan({ backend, fields, member }: Call): object {
  const planname = fields.decoded('planname', LONGEST) ?? '';
  const { id: planid, ...more } = backend.plans.save(member, fields, fields.record('planid'), planname);
  return new Extended({ planid, sourcetype: '3' }, more);
}

/** Unpacks a model, but only for members who may publish the plan. */
async function readModel({ backend, fields, member }: Call): Promise<readonly ModelFile[]> {
  backend.plans.rows.own(member, fields.id('planid'));
  return readPackage(fields);
}

export const PLATFORM: Endpoints = {
  'member_index/index': {
    blocked: true,
    answer: ({ backend, member }) => ({
      member_info: {
        is_allowapp: member.is_allowapp,
        store_id: member.store_id,
        distribution_id: backend.catalog.tables.store.distribution_id,
        ERPbj_img: backend.catalog.tables.store.store_label ?? '',
      },
    }),
  },
  'store/getone': store,
  'printinfo/getlist': ({ backend }) => backend.catalog.tables.prints,
  // The phone wants a list of what the editor gets as one map.
  'getapi/form_type': ({ backend }) =>
    Object.entries(backend.catalog.tables.orderTypes).map(([code, name]) => ({ [code]: name })),
  'userplan/create': change(savePlan, { limit: PLAN_LIMIT }),
  'userplan/getone': openPlan,
  'userplan/list': listPlans,
  'userplan/delete': change(deletePlan),
  'userplan/updatePlans': change(({ backend, fields, member }) => {
    return ['方案更新成功', ...backend.plans.change(member, fields)].join('，');
  }),
  'userplan/upload_holeimg': change(
    ({ backend, fields }) => {
      const [, data] = /^data:image\/\w+;base64,(.*)$/s.exec(fields.text('imageBytes', Infinity)) ?? [];
      if (!data) throw new Refusal('图片格式不支持');
      return backend.models.files.addWall(Buffer.from(data.replaceAll(' ', '+'), 'base64'));
    },
    { limit: PICTURE_LIMIT },
  ),
  'model_zone/doorwin_save': change(
    ({ backend, fields, member }, files) => {
      const { address, id } = backend.models.publish(member, fields, files);
      return { yun3d_id: id, url_glb: address };
    },
    { limit: MODEL_LIMIT, prepare: readModel },
  ),
  'modelshow/datainfo': list('hardwareModels', { mz_id: 'id' }),

  ...PLATFORM_CUSTOMERS,
  ...STORE_ORDERS,
  ...SHOWROOM,
  ...TUTORIALS,
  ...PREVIEW,
};
