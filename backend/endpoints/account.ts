import { type Call, change, type Endpoints } from '../calls/Endpoint';
import { pageFrom } from '../calls/paging';
import { Refusal } from '../calls/Refusal';
import { isLeader, type Member, newSecret, type Secret, WrongPassword } from '../state/members/Members';
import { listPlans, ownStore } from './shared';

/** Signs somebody in. With the right password for a store that the firm hasn't agreed to yet, the refusal says so. */
async function openRoles({ backend }: Call, name: string, password: string): Promise<readonly Member[]> {
  try {
    return await backend.members.signIn(name, password);
  } catch (error) {
    const isWaiting = error instanceof WrongPassword && (await backend.signups.isUnderReview(name, password));
    throw isWaiting ? new Refusal('账号正在审核中,请您耐心等待') : error;
  }
}

/** Signs in a store's owner. Clerks who have signed in already ask here for the store's server. */
async function signIn(call: Call): Promise<object> {
  const { backend, fields } = call;
  backend.signups.decide();
  const name = fields.text('userName');
  let member: Member | undefined;
  // An empty name is a wrong one: clients take an ended session here for no answer.
  if (name || !fields.id('key')) {
    const storeID = fields.id('store_id');
    const roles = await openRoles(call, name, fields.text('password'));
    member = roles.find((role) => isLeader(role) && (!storeID || role.store_id === storeID));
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

async function clerkRoles(call: Call): Promise<readonly Member[]> {
  const roles = await openRoles(call, call.fields.text('username'), call.fields.text('password'));
  return roles.filter((role) => !isLeader(role));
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

/** Checks the old password, or a code that came to the member's phone. */
async function mayChangePassword({ backend, fields, member }: Call): Promise<Secret> {
  const { codes, members } = backend;
  const password = fields.text('password');
  if (fields.has('oPassword')) await members.checkPassword(member, fields.text('oPassword'));
  else {
    if (!member.mobile || fields.text('mobile') !== member.mobile) throw new Refusal('手机号与绑定的号码不一致');
    if (password !== fields.text('password_confirm')) throw new Refusal('密码不一致');
    codes.check(member.mobile, fields.text('verify'));
  }
  return newSecret(password);
}

/** Asks for the password or the old phone, too, so that an open session isn't enough to take the account over. */
async function mayChangeMobile({ backend, fields, member }: Call): Promise<void> {
  const { codes, members, sessions } = backend;
  const mobile = fields.text('mobile');
  if (fields.text('password')) await members.checkPassword(member, fields.text('password'));
  else if (member.mobile && !sessions.isProved(fields.text('key'))) throw new Refusal('请先验证原手机号');
  codes.check(mobile, fields.text('verify'));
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

  'center/updateMember': change(
    ({ backend, fields, member }) => {
      backend.members.rename(member, fields.text('member_name'));
      return '账号名修改成功';
    },
    { prepare: ({ backend, fields, member }) => backend.members.checkPassword(member, fields.text('password')) },
  ),
  'center/updata_info': change(({ backend, fields, member }) => {
    backend.members.rename(member, fields.text('member_name'), fields.text('truename'));
    return '账号名修改成功';
  }),
  'center/changepass': change(
    ({ backend, fields, member }, secret) => {
      backend.members.setPassword(member.id, secret, fields.text('key'));
      backend.codes.useUp(member.mobile);
      return '密码修改成功';
    },
    { prepare: mayChangePassword },
  ),
  'center/validity': ({ backend, fields, member }) => {
    const mobile = fields.text('mobile');
    backend.codes.check(mobile, fields.text('verify'));
    if (mobile === member.mobile) backend.sessions.prove(fields.text('key'));
    return '验证成功';
  },
  'center/upmobile': change(
    ({ backend, fields, member }) => {
      const mobile = fields.text('mobile');
      backend.members.setMobile(member, mobile);
      backend.codes.useUp(mobile);
      return '手机号绑定成功';
    },
    { prepare: mayChangeMobile },
  ),
  'center/delwx': change(({ backend, member }) => {
    backend.members.unlink(member);
    return '解绑成功';
  }),
  'stores/mobilesUpdate': ({ backend, fields, member }) => {
    const mobile = fields.id('member_mobile');
    if (mobile && !backend.members.isFree(mobile, member.id)) throw new Refusal('手机号已被其他账号绑定');
    return '手机号可用';
  },

  // Without a session
  'seccode/sendcode': {
    open: true,
    bare: true,
    answer: ({ backend, fields }) => backend.codes.send(fields.text('mobile')),
    refuse: () => 400,
  },
  'index/validity': {
    open: true,
    answer: ({ backend, fields }) => {
      backend.codes.check(fields.text('mobile'), fields.text('verify'));
      return '验证成功';
    },
  },
  'index/resetPassword': {
    open: true,
    answer: async ({ backend, fields }) => {
      const mobile = fields.text('mobile');
      backend.codes.check(mobile, fields.text('verify'));
      const [type, other, kind] = fields.id('type') === '2' ? ['2', '1', '门店'] : ['1', '2', '店员'];
      const id = backend.members.byMobile(mobile, type!);
      if (id === undefined) {
        const isOther = backend.members.byMobile(mobile, other!) !== undefined;
        const where = `该手机号绑定的是${kind}账号，请切换到“${kind}登录”后重置`;
        throw new Refusal(isOther ? where : '该手机号没有绑定账号');
      }
      backend.members.setPassword(id, await newSecret(fields.text('password')));
      backend.codes.useUp(mobile);
      return '密码重置成功';
    },
  },
  'index/validatorMembers': {
    open: true,
    answer: ({ backend, fields }) => {
      const name = fields.id('member_name') || fields.id('member_mobile');
      if (name && !backend.members.isFree(name)) throw new Refusal('已被注册');
      return '可以注册';
    },
  },

  // Store
  'stores/getStoreOne': ownStore,
  'clerk/list': ({ backend, fields, member }) => {
    const clerks = backend.members.staff(member.store_id).filter((known) => !isLeader(known));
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
