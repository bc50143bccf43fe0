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
  private static tree: RegionNode[] | null = null;

  /** Nothing when no server has them for us. */
  static async getAll(): Promise<RegionNode[] | null> {
    return (CityTreeCache.tree ??= CityTreeCache.stored() ?? (await CityTreeCache.load()));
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
      if (!isPayload(data)) return null;
      const tree = (data as Reply).datas as RegionNode[];
      StorageUtil.local.setItem(PLACE, JSON.stringify(tree));
      return tree;
    } catch (error) {
      Logger.log(error);
      return null;
    }
  }
}
