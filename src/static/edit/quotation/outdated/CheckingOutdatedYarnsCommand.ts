import type { ProfileYarnData } from '@edit/catalog/materials/ProfileYarnData';
import type { TemplateYarnData } from '@edit/catalog/templates/TemplateYarnData';
import { FanType } from '@edit/codes/FanType';
import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartYarnData } from '@edit/document/fills/PartYarnData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { FillRail } from '@edit/document/rails/FillRail';
import { hasOption } from '@edit/edits/parts/OfferedChangeCommand';
import { OutdatedDatasCommand } from './OutdatedDatasCommand';

/** Finds insect screens that are no longer offered. */
export class CheckingOutdatedYarnsCommand extends OutdatedDatasCommand {
  override processExecute(): void {
    this.outdated = false;
    for (const fan of this.plan!.partsOf(PartCode.FAN)) {
      const fill = fan.type === FanType.YARN ? PartUtil.retrieveFillInFan(fan) : null;
      if (!isPart(fill, PartCode.YARN) || !fill.scheme) continue;
      const { optionYarns = null } = (fill.template as TemplateYarnData | null) ?? {};
      for (const yarn of fan.rail && fan.fillRails?.length ? fan.fillRails : [fill])
        this.checkYarn(yarn, fan, optionYarns);
    }
  }

  private checkYarn(yarn: PartYarnData | FillRail, fan: PartFanData, offered: readonly ProfileYarnData[] | null): void {
    const { profile, profileID } = yarn;
    yarn.yarnInvalid = !profile || !hasOption(offered, profile);
    if (yarn.yarnInvalid) this.fail(fan, messageOf(), '纱网');

    function messageOf(): string {
      if (!offered?.length) return `请为编号：${fan.fanNumber}的单扇添加备选纱网！`;
      if (profile) return `编号：${profile.number}的纱网已被移除，请重新选择！`;
      return profileID ? `ID：${profileID}的纱网已被停用，请重新选择！` : '请选择纱网！';
    }
  }
}
