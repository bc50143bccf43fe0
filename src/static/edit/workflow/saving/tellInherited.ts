import type { ProjectData } from '@edit/document/plan/ProjectData';
import { CVAlert, READ } from '@edit/framework/messages/CVAlert';
import { notesOf } from '@edit/document/parts/notesOf';

/** What goes along with a plan although it was agreed on with somebody else, or written of another opening. */
export function inheritedOf({ count, holeList, install, modules, price }: ProjectData): readonly string[] {
  // Lines of one's own stay when the others are made anew.
  const isAgreed = price?.modified || price?.itemsInView.some(({ isCustom }) => isCustom);
  const agreed = price?.former ?? (isAgreed ? price : null); // after a failed check it waits for the next
  const answers = modules.flatMap(({ orderOptions }) => orderOptions ?? []);
  return [
    ...(agreed ? [`报价￥${Number(agreed.amount).toFixed(2)}（为原顾客调整过）`] : []),
    ...(count > 1 ? [`数量 ${count} 樘`] : []),
    ...notesOf(answers, install),
    ...(holeList.length ? [`${holeList.length} 张照片`] : []),
  ];
}

/** Whoever copies or orders a plan for another customer reads that. */
export function tellInherited(inherited: readonly string[]): void {
  const text = `顾客已更换，以下内容沿用自原方案，请核对：\n${inherited.join('\n')}`;
  if (inherited.length) CVAlert.show('提示', text, null, READ);
}
