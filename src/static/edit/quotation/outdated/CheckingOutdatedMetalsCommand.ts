import type { ProfileMetalPackData } from '@edit/catalog/materials/ProfileMetalPackData';
import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartMetalFanData } from '@edit/document/hardware/PartMetalFanData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import { OutdatedDatasCommand } from './OutdatedDatasCommand';

const PACK = 2;
/** Stands for a place that shall have no hardware. */
const NONE = '0';

/** Finds hardware that is no longer offered, and packs whose content has changed. */
export class CheckingOutdatedMetalsCommand extends OutdatedDatasCommand {
  override processExecute(): void {
    this.outdated = false;
    for (const fan of this.plan!.partsOf(PartCode.FAN))
      for (const metal of childrenOf(fan, PartCode.METAL_FAN))
        if (metal.temMetal) this.checkMetal(metal, fan);
        // When the whole design is gone, its hardware stays.
        else if (metal.scheme) this.checkKind(metal, fan);
  }

  private checkMetal(metal: PartMetalFanData, fan: PartFanData): void {
    const { label, profile, profileID, temMetal, type } = metal;
    const kind = type === PACK ? '配件包' : '五金';
    const reject = (message: string): void => {
      metal.metalInvalid = true;
      this.fail(fan, message, kind);
    };
    const { optionIDs } = temMetal!;
    metal.deleted = false;
    if (!optionIDs.length) reject(`请为编号：${fan.fanNumber}的单扇中${label}添加备选${kind}！`);
    else if (!profile) {
      if (profileID === NONE) return;
      reject(profileID ? `ID：${profileID}的${kind}已停用，请为${label}重选${kind}！` : `请为${label}选择${kind}！`);
    } else if (!optionIDs.includes(profile.id))
      reject(`${label}编号：${profile.number}的${kind}已被移除，请重新选择！`);
    else if (type === PACK) this.checkPack(metal, profile as ProfileMetalPackData);
    else metal.metalInvalid = false;
  }

  /** A changed pack fails one validation, so that it is noticed, and passes the next. */
  private checkPack(metal: PartMetalFanData, { updateTime }: ProfileMetalPackData): void {
    const { label, metalInvalid, metalPackUpdateTime } = metal;
    const changed = metalPackUpdateTime > 0 && metalPackUpdateTime < updateTime;
    metal.metalInvalid = changed && !metalInvalid;
    if (metal.metalInvalid) this.fail(metal, `${label}配件包料单数据已更新，请核对后重新验证！`, '配件包');
    else if (changed) {
      metal.metalPackUpdateTime = updateTime;
      if (this.tip) this.notice(metal, `${label}配件包料单数据已更新！`, 'notice', '配件包');
    }
  }

  /** Hardware that the design has no place for isn't stored again. It too fails one validation and passes the next. */
  private checkKind(metal: PartMetalFanData, fan: PartFanData): void {
    const { deleted, label, number } = metal;
    const text = `${label}ID：${number}的五金品类已被删除，保存方案后下次打开该五金品类不会保留！`;
    if (!deleted) this.fail(fan, text, '五金品类');
    else if (this.tip) this.notice(fan, text, 'error', '五金品类');
    metal.deleted = true;
  }
}
