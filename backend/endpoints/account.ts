import { Refusal } from '../http/Refusal';
import type { Call, Endpoints } from './Endpoint';
import { listPlans } from './shared';

/** Of a store's owner; a clerk who has signed in already asks here for the store's server. */
async function signIn(call: Call): Promise<object> {
  const { backend, fields } = call;
  const name = fields.text('userName');
  const member = name ? await backend.members.signIn(name, fields.text('password')) : call.member;
  const storeID = fields.id('store_id');
  if (name && (member.is_clerk !== '1' || (storeID && storeID !== member.store_id))) {
    throw new Refusal('用户名或密码错误');
  }
  return {
    code: 200,
    status: 'ok',
    ukey: name ? backend.sessions.open(member) : fields.text('key'),
    store_id: member.store_id,
    url: backend.publicHost,
    datas: '登录成功',
  };
}

async function signInClerk({ backend, fields }: Call): Promise<object> {
  const member = await backend.members.signIn(fields.text('username'), fields.text('password'));
  if (member.is_clerk !== '2' || fields.id('store_id') !== member.store_id) throw new Refusal('您不是该门店的店员');
  return { key: backend.sessions.open(member), store_id: member.store_id };
}

export const ACCOUNT: Endpoints = {
  'login/account': {
    open: true,
    bare: true,
    answer: signIn,
    refuse: (text, code) => ({ code, status: 'error', datas: text }),
  },
  'login/clerkweb': { open: true, answer: signInClerk },
  'index/currentUser': {
    blocked: true,
    bare: true,
    answer: ({ member }) => ({
      keyok: 1,
      is_clerk: member.is_clerk,
      clerk_id: member.clerk_id,
      is_f_order: member.is_f_order,
      lock_customer: '1',
      name: member.truename,
    }),
    refuse: (text, code) => ({ code, keyok: 0, datas: { error: text } }),
  },
  // Passes on to the platform, but nothing beside the plan list.
  'mapi/index': (call) => {
    const { fields } = call;
    if (fields.text('setapp') !== 'userplan' || fields.text('setfnn') !== 'list') throw new Refusal('接口不存在');
    return listPlans(call);
  },
};
