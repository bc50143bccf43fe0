import { type Call, change, type Endpoints } from '../calls/Endpoint';
import { pageFrom, pageOf } from '../calls/paging';

const communities = ({ backend, fields, member }: Call): object =>
  pageFrom(backend.customers.estates(member, fields), fields);

const list = ({ backend, fields, member }: Call): object => backend.customers.list(member, fields, pageOf(fields));

export const PLATFORM_CUSTOMERS: Endpoints = {
  'client/list': list,
  'client/create': change(({ backend, fields, member }) => backend.customers.create(member, fields)),
  'client/update': change(({ backend, fields, member }) => backend.customers.update(member, fields)),
  'client/delete': change(({ backend, fields, member }) => {
    backend.customers.delete(member, fields.id('id'), fields.number('base_time'));
    return '顾客删除成功';
  }),
  'scheme_public/get_community': communities,
};

export const ERP_CUSTOMERS: Endpoints = {
  'client/list': list,
  'client/create': change(({ backend, fields, member }) => backend.customers.createOrUpdate(member, fields)),
  'client/get_community': communities,
};
