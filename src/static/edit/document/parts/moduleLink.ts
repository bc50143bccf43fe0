import type { Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { link, type Row } from '@edit/framework/records/record';
import { PartUtil } from './PartUtil';

/** A link to a frame or corner post. */
export const moduleLink = (key: string): Row<Module | null> =>
  link(key, (id) => PartUtil.retrieveData(id, PartCode.FRAME, PartCode.CORNER));
