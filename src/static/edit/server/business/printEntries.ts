import { MenuData } from '@edit/catalog/business/MenuData';
import { PrintInfoData } from '@edit/catalog/business/PrintInfoData';
import { DataUtil } from '@edit/framework/utils/DataUtil';

/** An entry of the print menu for each print template. */
export function printEntries(templates: unknown): MenuData[] {
  return (DataUtil.resolveArr(null, templates as object[], PrintInfoData) ?? []).map((template) => {
    const { tpl_name, tpl_code, rpx_url, service_url, domin } = template;
    const entry = new MenuData(tpl_name, null, 'printPlan', 160, true, [tpl_code, rpx_url, service_url]);
    entry.domin = domin;
    return entry;
  });
}
