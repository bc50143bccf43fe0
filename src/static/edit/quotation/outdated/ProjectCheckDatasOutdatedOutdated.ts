import type { SchemePartData } from '@edit/catalog/schemes/SchemePartData';
import type { TemplateLeafData } from '@edit/catalog/templates/TemplateLeafData';
import type { TemplateTransferData } from '@edit/catalog/templates/TemplateTransferData';
import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { isLoose } from '@edit/document/plan/isLoose';
import { isLacking } from '@edit/server/lacking';
import { CheckingOutdatedGlassesCommand } from './CheckingOutdatedGlassesCommand';
import { CheckingOutdatedMaterialsCommand } from './CheckingOutdatedMaterialsCommand';
import { CheckingOutdatedMetalsCommand } from './CheckingOutdatedMetalsCommand';
import { CheckingOutdatedYarnsCommand } from './CheckingOutdatedYarnsCommand';
import { OutdatedDatasCommand } from './OutdatedDatasCommand';
import { SchemeOnlineUtil } from './SchemeOnlineUtil';

const PRICED = [
  PartCode.FRAME,
  PartCode.STICK,
  PartCode.LEAF,
  PartCode.TRANSFER,
  PartCode.FAN,
  PartCode.CORNER,
] as const;

/** Finds everything in the plan that the catalog no longer offers. */
export class ProjectCheckDatasOutdatedOutdated extends OutdatedDatasCommand {
  readonly glass = new CheckingOutdatedGlassesCommand(this.tip);
  readonly material = new CheckingOutdatedMaterialsCommand(this.tip);
  readonly yarn = new CheckingOutdatedYarnsCommand(this.tip);
  readonly metal = new CheckingOutdatedMetalsCommand(this.tip);

  override processExecute(): void {
    const checks = [this.glass, this.material, this.yarn, this.metal];
    for (const check of checks) check.execute();
    this.outdated = checks.some(({ outdated }) => outdated);
    // Without its transfer frames a leaf would be cut as if it had none.
    for (const leaf of this.plan!.partsOf(PartCode.LEAF)) {
      const { label, scheme } = leaf;
      if (scheme && isLacking(scheme)) this.fail(leaf, `${label}的方案数据没有加载完整，请重新验证！`, '扇方案');
      else if (hasBareTransfer(scheme)) this.fail(leaf, `${label}的转换框方案已删除，请更换扇方案！`, '扇方案');
    }
    for (const gauze of this.plan!.partsOf(PartCode.GAUZE))
      if (gauze.profileID && !gauze.profile)
        this.fail(gauze, `ID：${gauze.profileID}的防盗网已被停用，请重新选择！`, '防盗网');
    for (const part of this.plan!.parts.toArray())
      if (isLoose(part, this.plan!)) this.fail(part, '在方案中的关联已丢失，不能制作，请删除后重新添加！', '方案');
      // The shop has made this piece of the design anew; limits and prices hang on it.
      else if (isPart(part, ...PRICED) && part.scheme && !part.template)
        this.fail(part, '建库方案已更新，请点击数据验证换用新的方案！', '方案');
    // Parts without a design would neither be made nor paid.
    for (const part of this.plan!.partsOf(PartCode.FRAME, PartCode.STICK, PartCode.LEAF))
      if (!part.scheme) this.fail(part, SchemeOnlineUtil.describe(part.code as 'frame', part.schemeID)!, '方案');
    for (const bar of this.plan!.partsOf(PartCode.STICK_FAN))
      if (!bar.scheme) this.fail(bar, `ID为“${bar.schemeID}”的扇中梃方案已删除，请删除或重新添加该扇中梃！`, '方案');
    for (const corner of this.plan!.corners)
      if (!corner.scheme) this.fail(corner, SchemeOnlineUtil.describeCorner(corner)!, '转角料');
  }
}

/** Whether it names a transfer frame that the catalog has no bars for. */
const hasBareTransfer = (scheme: SchemePartData | null): boolean =>
  (scheme?.part as TemplateLeafData | null)?.children.some(
    (part) => part.code === PartCode.TRANSFER && !(part as TemplateTransferData).children.length,
  ) ?? false;
