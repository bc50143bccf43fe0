import type { ProfileSectionData } from '@edit/catalog/materials/ProfileSectionData';
import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import type { PartData } from '@edit/document/parts/PartData';
import { SapwoodUtil } from '@edit/document/profiles/SapwoodUtil';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import type { Missing } from '@edit/framework/registries/panels/TipPanel';

/** A mark of the validation on the drawing. */
interface Mark {
  readonly type: 'sapwood' | 'profile';
  readonly sapwoodType: number;
  readonly track: number;
  readonly edge: EdgeData | null;
  readonly part: PartData | null;
}

/** Edge materials. */
export class SapwoodLogic extends DWLogic {
  /** Marks the edges that lack edge materials. */
  showSapwoodTips(): void {
    const { config, logics, plan } = this;
    logics.edge.clearTips();
    for (const edge of plan?.edges.toArray() ?? [])
      if (config.editSapwood || edge.sapwoods.hasEmpty) logics.edge.analyzeEdge(edge);
  }

  /** Tells what is missing where a mark was pressed. */
  displayTip(show: boolean, mark: Mark | null = null): void {
    const panel = this.views.sapwoodTip;
    this.logics.design.displayView(panel, show);
    panel?.setData(show && mark ? this.describe(mark) : null);
  }

  private describe({ edge, part, sapwoodType, track, type }: Mark): Missing | null {
    if (type === 'profile') {
      const { number = '', position = '0', profileID = '' } = (part ?? {}) as Partial<Record<string, string>>;
      return { category: 'profile', number, position, profileID };
    }
    if (!edge) return null;
    const profiles = SapwoodUtil.retrieveProfilesByEdge(edge, track, sapwoodType);
    const base = this.retrieveBaseProfile(edge.superPart);
    return { category: 'sapwood', type: sapwoodType, track, position: edge.index, base, profiles };
  }

  /** The profile of the bar that an edge belongs to, when that is one of a frame or a mullion. */
  retrieveBaseProfile(bar: PartData | null): ProfileSectionData | null {
    return isPart(bar, PartCode.SECTION_FRAME, PartCode.SECTION_STICK) ? bar.profile : null;
  }

  /** The profile of the first bar that belongs to a sash. */
  retrieveFanProfile(bars: readonly PartData[]): ProfileSectionData | null {
    return bars.find((bar) => isPart(bar, PartCode.SECTION_FAN, PartCode.SECTION_BATTEN))?.profile ?? null;
  }

  /** Takes an entry out of a list. */
  getInfo<T extends { readonly id: string }>(list: T[], id: string): T | null {
    const place = list.findIndex((entry) => entry.id === id);
    return place < 0 ? null : list.splice(place, 1)[0]!;
  }

  /** The panel in which edge materials would be put together by hand. */
  displayView(show: boolean): void {
    this.logics.design.displayView(this.views.swSketch, show);
  }

  // Without that panel there is nothing to draw, to lock or to read back.
  updatePanel(): void {}
  generateView(): void {}
  retrieveSectionsByParts(): void {}
  updateRightView(): void {}
  setSectionType(): void {}
  generateOthersView(): void {}
  lockSapwood(): void {}
  hideSapwood(): void {}
  drawSection(): void {}
  cleanData(): void {}
  getRestSapwoodData(): void {}
  retrieveEditorData(): void {}
}
