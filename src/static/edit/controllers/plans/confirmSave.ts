import type { OrderGoodsData } from '@edit/catalog/business/OrderGoodsData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import type { AlertButton } from '@edit/framework/registries/panels/AlertPanel';
import { pick } from '@edit/framework/records/pick';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';

/** Asks who saves the open plan whether they mean it, where that isn't likely. */
export function confirmSave(plan: ProjectData, go: () => void): void {
  confirmReplaced(plan, () => confirmUnfilled(plan, go));
}

/** A plan can be saved with openings that nothing fills, or without a window at all, but hardly anybody wants that. */
export function confirmUnfilled(plan: ProjectData, go: () => void): void {
  const isCleared = Boolean(plan.id) && plan.empty;
  if (!isCleared && (!plan.needValidate || !plan.areaEmpty)) return go();
  warn(isCleared ? '方案内容为空，保存后原有设计将被覆盖' : '有分隔未填充扇，请确定设计方案', go);
}

/** Who clears the drawing to begin another window may not think of whose plan that is. */
function confirmReplaced(plan: ProjectData, go: () => void): void {
  const { orderMain, project } = ReferLogics.instance;
  if (!project.isReplaced || plan.empty) return go();
  const { label, user } = plan;
  const { rec, recID } = DWConfig.instance.order;
  const replaced = `保存将覆盖方案“${label}”${user && `（${user}）`}的原有设计`;
  // It was said of the window before.
  const kept = recID ? lineWords(rec) : goAlong(wordsOf(pick(plan, 'install')));
  const keepBoth = recID
    ? { label: '新建子订单', callback: () => void orderMain.addWindow() }
    : { label: '另存', callback: () => project.saveAs() };
  warn(replaced + kept, go, keepBoth);
}

/** What the line has stays with it; what wasn't saved goes along with the window, also into a line of its own. */
function lineWords(rec: OrderGoodsData): string {
  const { unsaved } = rec;
  const stored = wordsOf(pick(rec, ...SAID.filter((key) => !(key in unsaved))));
  const typed = wordsOf(unsaved);
  return (stored && `，${stored}不变`) + goAlong(typed && `未保存的${typed}`);
}

const goAlong = (words: string): string => words && `，${words}将用于现在的设计`;

/** What is said of a window beside its drawing. */
const SAID = ['install', 'goods_num', 'remark'] as const;

const wordsOf = ({ goods_num = 1, install, remark }: Partial<Pick<OrderGoodsData, (typeof SAID)[number]>>): string =>
  [install && `安装位置“${install}”`, goods_num > 1 && `数量“${goods_num}”`, remark && `子订单备注“${remark}”`]
    .filter(Boolean)
    .join('、');

function warn(finding: string, go: () => void, ...others: AlertButton[]): void {
  const buttons = [{ label: '是', callback: go }, ...others, { label: '否', callback: null }];
  CVAlert.show('安全警告', `${finding}，是否继续？`, null, ...buttons);
}
