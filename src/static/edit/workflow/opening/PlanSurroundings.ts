import { PartTextUtil } from '@edit/calculation/follow/PartTextUtil';
import { FanType } from '@edit/codes/FanType';
import { PartCode } from '@edit/codes/PartCode';
import { PartImageData } from '@edit/document/parts/PartImageData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { PartMetalTextData } from '@edit/document/texts/PartMetalTextData';
import { PartTextCornerData } from '@edit/document/texts/PartTextCornerData';
import { PartTextData } from '@edit/document/texts/PartTextData';
import { PartTextFillRailData } from '@edit/document/texts/PartTextFillRailData';
import { PartTextGlassData } from '@edit/document/texts/PartTextGlassData';
import { PartTextLeafData } from '@edit/document/texts/PartTextLeafData';
import { PartTextPlanformLeafData } from '@edit/document/texts/PartTextPlanformLeafData';
import { readWall } from '@edit/document/walls/readWall';
import { Logger } from '@edit/framework/messages/Logger';
import { assign } from '@edit/framework/records/assign';
import type { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import type { JsonMap, VO } from '@edit/framework/records/VO';
import { Base64Util } from '@edit/framework/utils/Base64Util';
import type { MatrixLike } from '@edit/geometry/plane/Matrix';

/** A label without a text is none. */
const labelled =
  <T>(Text: new (raw: JsonMap) => T) =>
  (entry: JsonMap): T | null =>
    entry.label ? new Text(entry) : null;

/**
 * Reads what stands around the design: pictures, texts and walls. The plan must be the open one, with its design read:
 * texts ask it for their parts.
 */
export class PlanSurroundings {
  constructor(
    private readonly plan: ProjectData,
    private readonly resources: JsonMap,
  ) {}

  /** @param addLabels gives glass that has no label one, when other glass of the plan has */
  read(addLabels = true): void {
    const { plan, resources } = this;
    plan.planformInText = String(resources.planformInText || '室内');
    plan.planformOutText = String(resources.planformOutText || '室外');
    plan.planformTextModifyed = Boolean(resources.planformTextModifyed);
    this.parseImages();
    this.parseText();
    this.parseLeafText();
    this.parseGlassText(addLabels);
    this.parseFillRailText();
    this.parseMetalText();
    this.parsePlanformLeafText();
    this.parseCornerText();
    this.parseWalls();
  }

  private parseImages(): void {
    this.fill(this.plan.images, 'images', ({ id, type, sourceType, imageUrl, content, a, b, c, d, tx, ty }) => {
      const source = content ? decoded(String(content)) : imageUrl;
      const image = new PartImageData({ id, sourceType });
      image.type = String(type ?? 'image');
      image.source = source;
      image.imageUrl = String(imageUrl ?? '');
      image.matrix = { a, b, c, d, tx, ty } as MatrixLike; // checked for numbers when the picture is placed
      return image;
    });
  }

  private parseText(): void {
    this.fill(this.plan.texts, 'texts', labelled(PartTextData));
  }

  private parseLeafText(): void {
    this.fill(this.plan.leafTexts, 'leafTexts', labelled(PartTextLeafData));
  }

  private parseGlassText(addLabels: boolean): void {
    const { plan } = this;
    // A label that belongs to a glass needs no text of its own: it follows the glass.
    const read = (entry: JsonMap): PartTextGlassData | null =>
      entry.label || entry.glassID ? new PartTextGlassData(entry) : null;
    const stored = this.fill(plan.glassTexts, 'glassTexts', read);
    if (!stored || !addLabels) return;
    const known = new Set(plan.glassTexts.toArray().map(({ glassID }) => glassID));
    const others = plan
      .partsOf(PartCode.GLASS)
      .filter(({ id, fan }) => !known.has(id) && fan && !fan.fillRails?.length);
    PartTextUtil.add(...others.map((glass) => PartTextUtil.createGlass(glass)));
  }

  /** Plans that don't have them get one for each piece of a divided fill. */
  private parseFillRailText(): void {
    const { plan } = this;
    this.fill(plan.fillRailTexts, 'fillRailTexts', (entry) => new PartTextFillRailData(entry));
    const known = new Set(plan.fillRailTexts.toArray().map(({ fillRailID }) => fillRailID));
    const glazed: number[] = [FanType.GLASS, FanType.BRIGHT];
    const rails = plan
      .partsOf(PartCode.FAN)
      .filter(({ type }) => glazed.includes(type))
      .flatMap(({ fillRails }) => fillRails ?? []);
    PartTextUtil.add(...rails.filter(({ id }) => !known.has(id)).map((rail) => PartTextUtil.createFillRail(rail)));
  }

  private parseMetalText(): void {
    this.fill(this.plan.metalTexts, 'metalTexts', labelled(PartMetalTextData), 'partID');
  }

  private parsePlanformLeafText(): void {
    this.fill(this.plan.planformLeafTexts, 'planformLeafTexts', labelled(PartTextPlanformLeafData), 'partID');
  }

  /** Plans from before there were such labels get one for each post. */
  private parseCornerText(): void {
    const { plan, resources } = this;
    this.fill(plan.cornerTexts, 'cornerTexts', (entry) => new PartTextCornerData(entry));
    if ('cornerTexts' in resources) return;
    PartTextUtil.add(...plan.corners.map((corner) => PartTextUtil.createCorner(corner)));
  }

  private parseWalls(): void {
    this.fill(this.plan.walls, 'walls', (entry) => {
      // One that was measured on site is the list of its sides.
      const { outLine, ...upright } = entry;
      const wall = readWall(Array.isArray(entry) ? entry : upright);
      return wall && assign(wall, { autoSuit: false });
    });
  }

  /** Answers how many entries there were. What can't be read is left out. */
  private fill<T extends VO>(
    target: KeyedCollection<T>,
    list: string,
    read: (entry: JsonMap) => T | null,
    key = 'id',
  ): number {
    const stored = Object.values(this.resources[list] ?? []) as (JsonMap | null)[];
    for (const entry of stored) {
      if (typeof entry !== 'object' || entry === null) continue;
      try {
        const record = read(entry);
        if (record) target.set(String(record[key as keyof T]), record);
      } catch (error) {
        Logger.log(error);
      }
    }
    return stored.length;
  }
}

/** Drawings are stored as Base64; some early plans have their plain text. */
function decoded(content: string): string {
  try {
    return Base64Util.decode(content);
  } catch {
    return content;
  }
}
