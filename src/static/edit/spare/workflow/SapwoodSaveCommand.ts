import type { ProfileData } from '@edit/catalog/materials/ProfileData';
import type { ProfileSectionData } from '@edit/catalog/materials/ProfileSectionData';
import type { ProfilePlacement, SapwoodData } from '@edit/catalog/materials/SapwoodData';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import type { JsonMap } from '@edit/framework/records/VO';
import { LoadDataCommand } from '@edit/server/http/LoadDataCommand';

/** The server's kind for edge materials of the series as a whole. */
const OUT_IN_SIDE_TYPE = 3;

/** Saves where the profiles of the edited edge material stand. */
export class SapwoodSaveCommand extends LoadDataCommand {
  private sent: ProfilePlacement[] = [];

  constructor() {
    super({ revokable: false });
  }

  override get available(): boolean {
    return this.config.sapwoodData !== null;
  }

  private get sapwood(): SapwoodData {
    return this.config.sapwoodData!;
  }

  override processExecute(): void {
    this.processLoad(`${this.config.erpHost}api/sapwood/saveSapwoodJson`, {
      sys_id: this.config.bom.data?.id ?? '',
      id: this.sapwood.id,
      outInSideType: OUT_IN_SIDE_TYPE,
      datainfo: JSON.stringify(this.generateSapwoodDataInfo()),
    });
  }

  generateSapwoodDataInfo(): JsonMap {
    const { track, position, type, profiles } = this.sapwood;
    this.sent = this.getSectionObj(profiles);
    const idOf = (mark: 'isBase' | 'isMain'): string => profiles.find(({ trackData }) => trackData[mark])?.id ?? '';
    return {
      baseMat: idOf('isBase'),
      tracks_order: track,
      position,
      sapwoodType: type,
      fanMatId: idOf('isMain'),
      tracksInfo: this.sent,
    };
  }

  getSectionObj(profiles: readonly ProfileData[]): ProfilePlacement[] {
    return profiles.map((profile) => {
      const { x, y, scaleX: xs, scaleY: ys, color, rotation: ro, isMain } = profile.trackData;
      const { children } = profile as ProfileSectionData;
      return {
        id: profile.id,
        x,
        y,
        xs,
        ys,
        color,
        ro,
        isMain,
        ...(children && { children: this.getSectionObj(children) }),
      };
    });
  }

  override processResult(): void {
    const { sapwood } = this;
    CVPrompt.show('保存成功');
    sapwood.offsets = { ...sapwood.offsets, tracksInfo: this.sent };
    this.config.sapwood.list.set(sapwood.id, sapwood);
    this.commandEnd();
  }
}
