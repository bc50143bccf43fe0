import { pageFrom, pageOf } from '../http/paging';
import { type Call, change, type Endpoints } from './Endpoint';

/** Housing estates, as the store's customers name them. */
function communities({ backend, fields }: Call): object {
  const wanted = { province_id: fields.id('province'), city_id: fields.id('city'), area_id: fields.id('region') };
  const search = fields.text('querty');
  const estates = new Map<string, object>();
  for (const customer of backend.catalog.tables.customers) {
    const name = String(customer.community_name ?? '');
    const isNear = Object.entries(wanted).every(([key, id]) => !id || customer[key] === id);
    if (name && isNear && name.includes(search) && !estates.has(name))
      estates.set(name, { id: String(customer.id), name, street: customer.project_address });
  }
  return pageFrom([...estates.values()], fields);
}

const list = ({ backend, fields, member }: Call): object => backend.customers.list(member, fields, pageOf(fields));

export const PLATFORM_CUSTOMERS: Endpoints = {
  'client/list': list,
  'client/create': change(({ backend, fields, member }) => backend.customers.create(member, fields)),
  'client/update': change(({ backend, fields, member }) => backend.customers.update(member, fields)),
  'client/delete': change(({ backend, fields, member }) => {
    backend.customers.delete(member, fields.id('id'));
    return '顾客删除成功';
  }),
  'scheme_public/get_community': communities,
};

export const ERP_CUSTOMERS: Endpoints = {
  'client/list': list,
  'client/create': change(({ backend, fields, member }) => backend.customers.createOrUpdate(member, fields)),
  'client/get_community': communities,
};
