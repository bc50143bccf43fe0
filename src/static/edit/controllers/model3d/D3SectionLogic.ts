import { DWLogic } from '@edit/framework/commands/DWLogic';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { D3SectionData, type SectionJson } from '@edit/model3d/geometry/D3SectionData';
import type { SectionQuality, SectionRequest } from '@edit/model3d/SectionRequest';
import { loadFile } from '@edit/server/http/loadFile';

/** In seconds. */
const PATIENCE = 10;
const NAMES = { high: '高', low: '低' } as const;

/** Cross-sections for the 3D model, by the id of their profile. Each is read once and shared by all bars. */
export class D3SectionLogic extends DWLogic {
  private readonly sections = new Map<string, D3SectionData>();
  /** Where a profile has no simple drawing, its fine one stands here too. */
  private readonly sections_low = new Map<string, D3SectionData>();

  /** None while its drawing isn't loaded. A simple drawing may be answered by the fine one, never the other way round. */
  getSection(id: string, quality: SectionQuality = 'high'): D3SectionData | null {
    const held = this.heldOf(quality).get(id);
    if (held) return held;
    const { json, json_low } = this.config.profile.sections.get(id) ?? {};
    if (quality === 'low' && json_low) {
      const section = this.hold(id, quality, json_low);
      if (section.polylines.length) return section;
    }
    const fine = this.sections.get(id) ?? (json ? this.hold(id, 'high', json) : null);
    if (fine && quality === 'low') this.sections_low.set(id, fine);
    return fine;
  }

  /** Loads the drawings that aren't there yet. The user is told which one can't be loaded; the others are. */
  async loadSections(list: readonly SectionRequest[]): Promise<void> {
    const load = async ({ id, type, url }: SectionRequest): Promise<void> => {
      if (this.heldOf(type).has(id)) return;
      const json = (await loadFile(url, { cache: true, timeoutSec: PATIENCE })) as SectionJson | null;
      if (!json) return void CVPrompt.show(`型材截面ID:${id}，${NAMES[type]}精度数据加载失败！`);
      const section = new D3SectionData(json);
      if (section.polylines.length) this.heldOf(type).set(id, section);
    };
    await Promise.all(list.map(load));
  }

  free(): void {
    this.sections.clear();
    this.sections_low.clear();
  }

  private heldOf(quality: SectionQuality): Map<string, D3SectionData> {
    return quality === 'high' ? this.sections : this.sections_low;
  }

  private hold(id: string, quality: SectionQuality, json: object): D3SectionData {
    const section = new D3SectionData(json as SectionJson);
    this.heldOf(quality).set(id, section);
    return section;
  }
}
