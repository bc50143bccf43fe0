import { link, type Row } from '@edit/framework/records/record';
import { PartCode } from '../codes/PartCode';
import { PartUtil } from '../registry/PartUtil';
import type { Module } from './kinds';

/** A link to a frame or corner post. */
export const moduleLink = (key: string): Row<Module | null> =>
  link(key, (id) => PartUtil.retrieveData(id, PartCode.FRAME, PartCode.CORNER));
