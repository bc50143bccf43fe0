import { windowPicture } from '../../backend/demo/painter/windowPicture';
import { rectangle } from '../../backend/demo/painter/outlines';
import { type Client, planFields } from '../backend/client';

const SERIES = ['LA70 平开系列', 'LT120 推拉系列'];
const ROOMS = ['客厅两分格窗', '阳台两扇推拉', '客厅大窗', '书房平开门', '卫生间上悬窗', '主卧飘窗', '厨房推拉窗'];
const COLOURS = ['深空灰', '哑光白', '浅胡桃'];

/** Fills the signed-in user's plan list; the last one stands first in it. */
export async function savePlans(client: Client, count: number): Promise<string[]> {
  const ids: string[] = [];
  for (let i = count; i--;) {
    const [width, height] = [1500 + 300 * (i % 4), 1200 + 200 * (i % 3)];
    const half = width / 2;
    const panes = [
      { outline: rectangle(60, 60, half - 30, height - 60) },
      { outline: rectangle(half + 30, 60, width - 60, height - 60), mode: i % 2 ? 100 : 201 },
    ];
    const picture = windowPicture({ frames: [rectangle(0, 0, width, height)], panes }, 152);
    const more = {
      length: width,
      height,
      check_type: [1, 3, 0, 2, 4][i % 5]!,
      sys_name: SERIES[i % 2]!,
      pro_name: i % 2 ? '推拉窗' : '平开窗',
      brand_name: '栎岸（演示）',
      color_name: COLOURS[i % 3]!,
      customername: `演示客户${String(i + 1).padStart(2, '0')}`,
      customertel: String(13000000101 + i),
      thumbBytes: Buffer.from(picture).toString('base64'),
    };
    const { datas } = await client.call('platform userplan/create', planFields(ROOMS[i % ROOMS.length]!, more));
    ids.push((datas as { planid: string }).planid);
  }
  return ids;
}
