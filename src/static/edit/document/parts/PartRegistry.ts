import type { TemplatePartData } from '@edit/catalog/templates/TemplatePartData';
import { childrenOf, isPart, type PartKinds } from '@edit/codes/kinds';
import { PartVocabulary } from '@edit/codes/PartVocabulary';
import type { JsonMap } from '@edit/framework/records/VO';
import { createView } from '@edit/framework/registries/createView';
import type { Views } from '@edit/framework/registries/Views';
import type { PartImageView2D } from '@edit/views/pictures/PartImageView2D';
import { ChildrenUtil } from '../graph/ChildrenUtil';
import { OpenPlan } from '../plan/OpenPlan';
import type { ProjectData } from '../plan/ProjectData';
import type { PartData } from './PartData';
import type { PartImageData } from './PartImageData';

type PartClass = new (raw?: JsonMap) => PartData;
type Builder = (template: TemplatePartData, deep: boolean, numSides?: number) => PartData;

/** Views of parts, by class name: the canvas registers the classes, so that without one parts have no view. */
const VIEWS: Readonly<Record<string, keyof Views>> = {
  frame: 'PartFrameView2D',
  leaf: 'PartLeafView2D',
  stick: 'PartParentVew2D',
  stickFan: 'PartParentVew2D',
  corner: 'PartCornerView2D',
  section_frame: 'PartSectionBreakedView2D',
  section_stick_fan_batten: 'PartSectionBreakedView2D',
  section_stick: 'PartSectionView2D',
  section_stick_fan: 'PartSectionView2D',
  section_fan: 'PartSectionFanView2D',
  section_batten: 'PartSectionFanView2D',
  section_corner: 'PartSectionCornerView2D',
  glass: 'PartGlassView2D',
  yarn: 'PartYarnView2D',
  gauze: 'PartGauzeView2D',
  metal_frame: 'PartMetalView2D',
  metal_fan: 'PartMetalView2D',
};

/** Views of sashes by open mode. */
const FAN_VIEWS: Readonly<Record<number, keyof Views>> = {
  0: 'PartFanBrightView2D',
  100: 'PartFanBrightView2D',
  101: 'PartFanSlideLeftView2D',
  102: 'PartFanSlideRightView2D',
  103: 'PartFanSlideLRView2D',
  104: 'PartFanSlideLiftLeftView2D',
  105: 'PartFanSlideLiftRightView2D',
  201: 'PartFanOpenLeftView2D',
  202: 'PartFanOpenLeftView2D',
  203: 'PartFanOpenRightView2D',
  204: 'PartFanOpenRightView2D',
  205: 'PartFanOpenUpView2D',
  206: 'PartFanOpenUpView2D',
  207: 'PartFanOpenDownView2D',
  208: 'PartFanOpenDownView2D',
  209: 'PartFanOpenLeftUpView2D',
  210: 'PartFanOpenLeftUpView2D',
  211: 'PartFanOpenRightUpView2D',
  212: 'PartFanOpenRightUpView2D',
  213: 'PartFanOpenLeftDownView2D',
  214: 'PartFanOpenLeftDownView2D',
  215: 'PartFanOpenRightDownView2D',
  216: 'PartFanOpenRightDownView2D',
  301: 'PartFanFoldingLeftView2D',
  303: 'PartFanFoldingLeftView2D',
  302: 'PartFanFoldingRightView2D',
  304: 'PartFanFoldingRightView2D',
};

/** Makes part records and their views, and enters them in the open plan. */
export abstract class PartRegistry extends PartVocabulary {
  /** Record classes by part code, "" for every other code. Start-up fills it. */
  static readonly DATAS: Record<string, PartClass> = Object.create(null);
  /** Kinds that are built from a template in a way of their own. Start-up fills it. */
  static readonly BUILDERS: Record<string, Builder> = Object.create(null);

  protected static get project(): ProjectData | null {
    return OpenPlan.data;
  }

  /**
   * A part from its catalog template, or from the record that a plan keeps of it.
   * @param deep a template's components become the part's children; stored parts name their parent instead
   * @param numSides of a free-shape frame or sash
   */
  static createData(source: TemplatePartData | JsonMap, deep = true, numSides?: number): PartData {
    if (!isTemplate(source)) return PartRegistry.construct(String(source.code ?? ''), source);
    const build = PartRegistry.BUILDERS[source.code];
    if (build) return build(source, deep, numSides);
    const part = PartRegistry.construct(source.code, source.generatePartRaw());
    if (deep && source.discriminator.includes('IPartParent'))
      for (const child of (source as { children?: readonly TemplatePartData[] | null }).children ?? [])
        (PartRegistry.createData(child, deep, numSides) as PartData & { parent: PartData | null }).parent = part;
    return part;
  }

  /** A part of the class that its code stands for. */
  static construct<K extends keyof PartKinds>(code: K, raw: JsonMap): PartKinds[K];
  static construct(code: string, raw: JsonMap): PartData;
  static construct(code: string, raw: JsonMap): PartData {
    return new (PartRegistry.DATAS[code] ?? PartRegistry.DATAS['']!)(raw);
  }

  /**
   * Gives a part its children. A free shape has as many sides as its outline: the templates of one side then stand for
   * all, and each copy takes its place, such as "K_2".
   * @param repeats whether a template stands for every side
   */
  static createChildren(
    parent: PartData,
    templates: readonly TemplatePartData[],
    sides: number,
    prefix: string,
    repeats: (template: TemplatePartData) => boolean,
  ): void {
    for (const template of templates)
      for (let i = 0; i < (repeats(template) ? sides : 1); i++) {
        const part = PartRegistry.createData(template) as PartData & { position: string; parent: PartData | null };
        if (repeats(template) && part.discriminator.includes('IPosition')) part.position = `${prefix}_${i}`;
        part.parent = parent;
      }
  }

  /** The name of the view class for a part code; sashes go by their open mode. Those without a symbol show the rest. */
  static retrieveViewable(code: string, openMode = NaN): keyof Views {
    if (code === 'fan') return FAN_VIEWS[openMode] ?? 'PartFanView2D';
    return (Object.hasOwn(VIEWS, code) && VIEWS[code]) || 'PartView2D';
  }

  static createView(part: PartData, deep = true): void {
    const name = PartRegistry.retrieveViewable(part.code, isPart(part, 'fan') ? part.openMode : NaN);
    part.view = createView(name as 'PartView2D', part); // each takes the parts of its own code
    if (deep) for (const child of childrenOf(part)) PartRegistry.createView(child);
  }

  static createImageView(image: PartImageData | null): PartImageView2D | null {
    const view = image && createView('PartImageView2D', image.source);
    if (!view) return null;
    const { a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0 } = numbers(image.matrix);
    const scaleX = Math.hypot(a, b) || 1;
    view.position.set(tx, ty);
    view.scale.set(scaleX, (a * d - b * c) / scaleX); // a mirrored picture has a negative height
    view.rotation = Math.atan2(b, a);
    view.data = image;
    image.view = view;
    return view;
  }

  /** Enters a part in the plan, by default with everything below it. */
  static registData(part: PartData, deep = true): void {
    const children = deep ? childrenOf(part) : [];
    PartRegistry.project?.parts.set(part.id, part);
    for (const child of children) PartRegistry.registData(child);
    ChildrenUtil.settle(part);
  }

  static registDatas(...parts: (PartData | null | readonly (PartData | null)[])[]): void {
    for (const part of parts.flat()) if (part) PartRegistry.registData(part, false);
  }

  /** Takes a part out of the plan, by default with everything below it; it keeps its children and can come back. */
  static removeData(part: PartData, deep = true): void {
    const children = deep ? childrenOf(part) : [];
    if (deep) ChildrenUtil.detach(part);
    for (const child of children) PartRegistry.removeData(child);
    PartRegistry.project?.parts.delete(part.id);
  }

  static removeDatas(...parts: (PartData | null | readonly (PartData | null)[])[]): void {
    for (const part of parts.flat()) if (part) PartRegistry.removeData(part, false);
  }
}

function isTemplate(source: TemplatePartData | JsonMap): source is TemplatePartData {
  return typeof (source as Partial<TemplatePartData>).generatePartRaw === 'function';
}

function numbers(matrix: object | null): Partial<Record<string, number>> {
  return Object.fromEntries(Object.entries(matrix ?? {}).map(([key, value]) => [key, Number(value)]));
}
