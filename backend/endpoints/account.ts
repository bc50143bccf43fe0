import { pageFrom } from '../http/paging';
import { Refusal } from '../http/Refusal';
import type { Member } from '../state/Members';
import type { Call, Endpoints } from './Endpoint';
import { listPlans, ownStore } from './shared';

const isOwner = (member: Member): boolean => member.is_clerk === '1';

/** Of a store's owner; a clerk who has signed in already asks here for the store's server. */
async function signIn(call: Call): Promise<object> {
  const { backend, fields } = call;
  const name = fields.text('userName');
  let member: Member | undefined;
  if (name) {
    const storeID = fields.id('store_id');
    const roles = await backend.members.signIn(name, fields.text('password'));
    member = roles.find((role) => isOwner(role) && (!storeID || role.store_id === storeID));
    if (!member) throw new Refusal('用户名或密码错误');
  } else member = call.member;
  return {
    code: 200,
    status: 'ok',
    ukey: name ? backend.sessions.open(member) : fields.text('key'),
    store_id: member.store_id,
    url: backend.publicHost,
    datas: '登录成功',
  };
}

async function clerkRoles({ backend, fields }: Call): Promise<readonly Member[]> {
  const roles = await backend.members.signIn(fields.text('username'), fields.text('password'));
  return roles.filter((role) => !isOwner(role));
}

/** The stores that a clerk may choose from, by id. */
async function clerkStores(call: Call): Promise<object> {
  const roles = await clerkRoles(call);
  if (roles.length === 0) throw new Refusal('您不是店员，请使用门店登录');
  return Object.fromEntries(roles.map(({ store_id }) => [store_id, call.backend.stores.name(store_id)]));
}

async function signInClerk(call: Call): Promise<object> {
  const storeID = call.fields.id('store_id');
  const member = (await clerkRoles(call)).find(({ store_id }) => store_id === storeID);
  if (!member) throw new Refusal('您不是该门店的店员');
  return { key: call.backend.sessions.open(member), store_id: member.store_id };
}

export const ACCOUNT: Endpoints = {
  // Signing in
  'login/account': {
    open: true,
    bare: true,
    answer: signIn,
    refuse: (text, code) => ({ code, status: 'error', datas: text }),
  },
  'login/checkClerkLogin': { open: true, answer: clerkStores },
  'login/clerkweb': { open: true, answer: signInClerk },
  'index/currentUser': {
    blocked: true,
    bare: true,
    answer: ({ member }) => ({
      keyok: 1,
      is_clerk: member.is_clerk,
      clerk_id: member.clerk_id,
      is_f_order: member.is_f_order,
      lock_customer: member.lock_customer,
      name: member.truename,
    }),
    refuse: (text, code) => ({ code, keyok: 0, datas: { error: text } }),
  },

  // Own account
  'center/setcenter': ({ member }) => ({
    userid: String(member.id),
    member_name: member.name,
    mobile: member.mobile,
    nickname: member.truename,
    wx_name: member.wx_name,
    is_clerk: member.is_clerk,
    clerk_id: member.clerk_id,
    is_storeorder: member.is_storeorder,
  }),

  // Store
  'stores/getStoreOne': ownStore,
  'clerk/list': ({ backend, fields, member }) => {
    const clerks = backend.members.staff(member.store_id).filter((known) => !isOwner(known));
    return pageFrom(
      clerks.map(({ clerk_id, name, truename }) => ({ clerk_id, clerk_name: name, clerk_truename: truename })),
      fields,
    );
  },
  'index/get_allarea': { open: true, answer: ({ backend }) => backend.catalog.tables.regions },
  'area/get_allarea': { open: true, answer: ({ backend }) => backend.catalog.tables.regions },

  // Passes on to the platform, but nothing beside the plan list.
  'mapi/index': (call) => {
    const { fields } = call;
    if (fields.text('setapp') !== 'userplan' || fields.text('setfnn') !== 'list') throw new Refusal('接口不存在');
    return listPlans(call);
  },
};
