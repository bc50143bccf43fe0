import { useStore } from '@phone/store';
import { appConfig } from './appConfig';
import { errorOf, httpPost, isSuccess } from './requests/plusHttp';
import { type CityTree, readData, type Region, saveData, toast } from './tooler';

/** The loaded tree, or that of the account server. Empty when it can't be loaded, as the user has been told. */
export async function loadRegions(): Promise<CityTree> {
  const store = useStore();
  if (store.city.length) return store.city;
  const call = readData('key') ? 'area' : 'index'; // the other one asks for a session
  const reply = await httpPost(`${appConfig.loginHost}yunapi/${call}/get_allarea`, { deep: 3 });
  if (!reply) return [];
  const { datas } = reply.data;
  if (!isSuccess(reply.data) || !Array.isArray(datas)) {
    toast(errorOf(reply.data));
    return [];
  }
  saveData('city', JSON.stringify(datas));
  store.setCity(datas as CityTree);
  return store.city;
}

/** The regions named by the texts, province first, as far as they are found. */
export function findRegions(tree: CityTree, names: readonly string[], key: 'label' | 'value' = 'label'): Region[] {
  const found: Region[] = [];
  let level: CityTree | undefined = tree;
  for (const name of names) {
    const region: Region | undefined = level?.find((entry) => String(entry[key]) === name);
    if (!region) break;
    found.push(region);
    level = region.children;
  }
  return found;
}

interface HasRegion {
  /** Names of province, city and district, parted by blanks, and their ids. */
  readonly area_info: string;
  area_arr: string[];
}

/**
 * Adds the ids to a region of which a form only knows the names. To be called again before the form is sent, since the
 * list of regions may have come late.
 * @returns false when there is still no list, as the user has been told
 */
export async function completeRegion(fields: HasRegion): Promise<boolean> {
  const { area_info } = fields;
  if (!area_info.trim() || fields.area_arr.some(Boolean)) return true;
  const ids = await findRegionIDs(area_info);
  if (fields.area_info === area_info) fields.area_arr = ids; // else another one was picked meanwhile
  return ids.length > 0 || useStore().city.length > 0;
}

/** Ids of province, city and district, from their names parted by blanks; as far as they are known. */
export async function findRegionIDs(info: string): Promise<string[]> {
  const names = info.trim().split(/\s+/);
  return names[0] ? findRegions(await loadRegions(), names).map(({ value }) => value) : [];
}
