/**
 * What the editor's page was opened with. The page fills it before anything else runs, and later parts of the start
 * read and write single fields. Addresses of servers end with "/".
 */
export interface Flashvars {
  /** Opening the editor from a page of its own starts a new window. */
  newOpen: boolean;
  cvnHost: string;
  erpHost: string;
  loginHost: string;
  key: string | null;
  permission: number | string | boolean;
  store_id: string;
  orderid: string;
  rec_id: string;
  plan_id: string;
  runMode: string;
  planType: string;
  ordertype: string;
  brand_id: string;
  sys_id: string;
  pro_id: string;
  /** The page that hosts the editor. */
  path: string;
  formContentType: string;
  distribution_id: string;
  /** Where errors of the page are collected, without a closing "/". */
  reportHost: string;
  /** Where the platform puts photos of wall openings. */
  holeUploadID: string;

  // Only other hosts of the editor give these.
  offical?: string;
  guid?: string;
  modeling_id?: string;
  invokeType?: string | number;
  backurl?: string;
  tabkeyw?: string;
  pagcurrent?: string;
  redirect?: string;
  update_checkUrl?: string;
}

export const flashvars: Flashvars = {
  newOpen: true,
  cvnHost: '',
  erpHost: '',
  loginHost: '',
  key: null,
  permission: 0,
  store_id: '',
  orderid: '',
  rec_id: '',
  plan_id: '',
  runMode: 'cvn',
  planType: 'cvn',
  ordertype: '',
  brand_id: '',
  sys_id: '',
  pro_id: '',
  path: '',
  formContentType: 'application/x-www-form-urlencoded;charset=utf-8',
  distribution_id: '',
  reportHost: '',
  holeUploadID: '',
};
