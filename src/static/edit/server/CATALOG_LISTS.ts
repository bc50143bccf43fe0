import { ProfileType } from '@edit/codes/ProfileType';
import type { Fields } from './http/request';
import { ALL, UNLIMITED } from './requestIDs';

// Calls and fields of the catalog's questions. The loads and the page, which asks ahead of them, both take them from
// here, so that they are the same.

const COLOURS = 999999;

export const BRAND_LIST = {
  path: 'brands/list',
  fields: (store_id: string, distribute_id: string, run_mode: string, type: string): Fields => ({
    pageSize: ALL,
    store_id,
    distribute_id,
    run_mode,
    type,
  }),
} as const;

/** What a series is drawn with. */
export const SERIES_LISTS = {
  packs: { path: 'package/list', fields: (sys_id: string): Fields => ({ pageSize: UNLIMITED, sys_id }) },
  cornerPacks: { path: 'systurn/packageList', fields: (sys_id: string): Fields => ({ pageSize: UNLIMITED, sys_id }) },
  corners: { path: 'systurn/alllist', fields: (sys_id: string): Fields => ({ sys_id }) },
  colours: { path: 'syscolor/syslist', fields: (sys_id: string): Fields => ({ pageSize: COLOURS, sys_id }) },
  orderOptions: { path: 'order_options/list', fields: (sys_id: string): Fields => ({ pageSize: ALL, sys_id }) },
} as const;

/** Designs, by their ids or by the product that offers them. */
export const DESIGN_LISTS = {
  frame: 'frameinfo/alllist',
  leaf: 'leafall/leafallinfo',
  stick: 'stickinfo/alllist',
} as const;

/** What designs are made of, by ids that are joined by commas. */
export const MATERIAL_LISTS = {
  edges: { path: 'sapwood/getall', fields: (ids: string): Fields => ({ pageSize: ALL, ids }) },
  glasses: {
    path: 'glass/list',
    fields: (ids: string): Fields => ({
      currentPage: 1,
      pageSize: ALL,
      materieltype: ProfileType.FILL_GLASS,
      is_use: 1,
      ids,
    }),
  },
  makeUps: { path: 'leafsingle_boli/sysgetall', fields: (ids: string): Fields => ({ ids }) },
  metals: { path: 'metal/list', fields: (mids: string): Fields => ({ currentPage: 1, pageSize: ALL, mids }) },
  packs: {
    path: 'materiel_packet/getmall',
    fields: (ids: string): Fields => ({ currentPage: 1, pageSize: UNLIMITED, ids }),
  },
  screens: { path: 'glass/list', fields: (ids: string): Fields => ({ pageSize: ALL, ids }) },
  technics: {
    path: 'glassType/list',
    fields: (ids: string): Fields => ({ currentPage: 1, pageSize: UNLIMITED, ids }),
  },
  transfers: { path: 'transferinfo/alllist', fields: (ids: string): Fields => ({ ids }) },
} as const;
