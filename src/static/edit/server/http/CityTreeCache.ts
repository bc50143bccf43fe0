import type { RegionNode } from '@edit/catalog/holders/HolderCityData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { Logger } from '@edit/framework/messages/Logger';
import { flashvars } from '@edit/framework/session/flashvars';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { HttpClient } from './HttpClient';
import { isPayload, type Reply } from './Reply';

const PLACE = 'city';

/** Provinces with their cities and districts, loaded once and kept in the page's storage. */
export class CityTreeCache extends NoInstance {
  private static tree: Promise<RegionNode[] | null> | null = null;

  /** Nothing when no server has them for us; the next call asks again. */
  static async getAll(): Promise<RegionNode[] | null> {
    const tree = await (CityTreeCache.tree ??= CityTreeCache.find());
    if (!tree) CityTreeCache.tree = null;
    return tree;
  }

  private static async find(): Promise<RegionNode[] | null> {
    return CityTreeCache.stored() ?? CityTreeCache.load();
  }

  private static stored(): RegionNode[] | null {
    try {
      const tree = JSON.parse(StorageUtil.local.getItem(PLACE) ?? 'null') as unknown;
      return Array.isArray(tree) ? (tree as RegionNode[]) : null;
    } catch {
      return null; // it is loaded anew
    }
  }

  private static async load(): Promise<RegionNode[] | null> {
    const host = flashvars.erpHost;
    if (!host || host === 'null') return null;
    try {
      const { data } = await HttpClient.post(`${host}api/area/get_allarea`, { deep: 3 });
      const tree = isPayload(data) && (data as Reply).datas;
      if (!Array.isArray(tree)) return null;
      StorageUtil.keep(PLACE, JSON.stringify(tree));
      return tree as RegionNode[];
    } catch (error) {
      Logger.log(error);
      return null;
    }
  }
}
