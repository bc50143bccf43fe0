/** Message for an account that may not use the app. */
export const NO_RIGHT = '该账号没有权限使用app功能,请联系客服';
