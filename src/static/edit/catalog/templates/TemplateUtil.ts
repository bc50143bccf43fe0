import { PartCode } from '@edit/codes/PartCode';
import { PartVocabulary } from '@edit/codes/PartVocabulary';
import { SchemeType } from '@edit/codes/SchemeType';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { TypeUtil } from '@edit/framework/core/TypeUtil';
import { NoticeData } from '@edit/framework/messages/NoticeData';
import type { JsonMap } from '@edit/framework/records/VO';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import type { SchemePartData } from '../schemes/SchemePartData';
import { TemplateLapData } from './bars/TemplateLapData';
import { positionIndex } from './positionIndex';
import type { TemplateFanData } from './TemplateFanData';
import type { TemplateOrderOptionData } from './TemplateOrderOptionData';
import type { TemplatePartData } from './TemplatePartData';

/** Where a template's fields come from: the key of the server's component record under the field's name. */
type Sources = Readonly<Record<string, string>>;

/** Which sash of its leaf a component belongs to. */
const SASH: Sources = { split: 'leaf_order', track: 'tracks_order' };

const SECTION: Sources = {
  label: 'mpart_name',
  position: 'position_code',
  defaultID: 'default_profile_id',
  enableExpression: 'enable_expression',
  formulaOffset: 'wiringoffset',
  joinBudget: 'is_join',
  millTenon: 'wash_loss',
  expressions: 'expressions',
  crafts: 'proceession',
};
const SECTION_FAN: Sources = { ...SECTION, ...SASH, moveFollow: 'move_follow' };
const SECTION_TRANSFER: Sources = { ...SECTION, track: 'track' };

const METAL: Sources = {
  label: 'partname',
  position: 'position_code',
  type: 'type',
  orient: 'orient',
  trompil: 'metal_open',
  rotation: 'rotation',
  bindNumber: 'number',
  numOptions: 'num_options',
  defaultID: 'default_metal_id',
  optionIDs: 'option_metal_ids',
};

const SOURCES: Readonly<Record<string, Sources>> = {
  [PartCode.FRAME]: {
    label: 'frame_name',
    shape: 'shape',
    numEdges: 'num_edges',
    plateID: 'tframe_code',
    editTime: 'edit_time',
  },
  [PartCode.LEAF]: {
    label: 'leafall_name',
    type: 'leafall_type',
    shape: 'shape',
    numSplits: 'partitionNum',
    numTracks: 'tracksNum',
    numGlasses: 'glassNum',
    numYarns: 'gauzeNum',
    numGauzes: 'fangdaoNum',
    numBrights: 'num_brights',
    numActives: 'num_actives',
    plateID: 'tleafall_id',
    openPosition: 'open_position',
    hasTransfer: 'has_conver',
    transferID: 'conver_id',
    plane_remark: 'plane_remark',
    editTime: 'edit_time',
  },
  [PartCode.FAN]: {
    ...SASH,
    fanID: 'leaf_id',
    label: 'leaf_name',
    type: 'leaf_type',
    price: 'price',
    openMode: 'plane_opening_code',
    actionMode: 'opening_code',
    planformMode: 'planform_code',
    maxThickness: 'glass_max',
    minThickness: 'glass_min',
  },
  [PartCode.STICK]: {
    label: 'stick_name',
    shape: 'shape',
    plateID: 'tstick_id',
    editTime: 'edit_time',
    wiringL: 'left_wiring',
    wiringR: 'right_wiring',
  },
  [PartCode.CORNER]: {
    label: 'turn_name',
    shape: 'shape',
    lock: 'turn_type',
    angle: 'turn_angle',
    width: 'turn_w',
    length: 'turns_w',
  },
  [PartCode.TRANSFER]: { label: 'transfer_name', numEdges: 'num_edges', track: 'track' },
  [PartCode.STICK_FAN]: { shape: 'shape', label: 'mullion_name', number: 'mullion_code' },
  [PartCode.SECTION_FRAME]: SECTION,
  [PartCode.SECTION_FRAME_ACCESS]: SECTION,
  [PartCode.SECTION_CORNER]: SECTION,
  [PartCode.SECTION_STICK]: SECTION,
  [PartCode.SECTION_STICK_ACCESS]: SECTION,
  [PartCode.SECTION_STICK_FAN]: SECTION,
  [PartCode.SECTION_STICK_FAN_BATTEN]: SECTION,
  [PartCode.SECTION_STICK_FAN_ACCESS]: SECTION,
  [PartCode.SECTION_FAN]: SECTION_FAN,
  [PartCode.SECTION_FAN_ACCESS]: SECTION_FAN,
  [PartCode.SECTION_BATTEN]: SECTION_FAN,
  [PartCode.SECTION_TRANSFER]: SECTION_TRANSFER,
  [PartCode.SECTION_TRANSFER_ACCESS]: SECTION_TRANSFER,
  [PartCode.METAL_FRAME]: METAL,
  [PartCode.METAL_FAN]: { ...METAL, ...SASH },
  [PartCode.GLASS]: {
    ...SASH,
    label: 'glass_name',
    numLayers: 'num_layers',
    thickness: 'thickness',
    glassID: 'id',
    offsetW: 'offset_w',
    offsetH: 'offset_h',
  },
  [PartCode.YARN]: {
    ...SASH,
    label: 'yarn_name',
    defaultID: 'default_yarn_id',
    offsetW: 'offset_w',
    offsetH: 'offset_h',
  },
  [PartCode.GAUZE]: { ...SASH, label: 'gauze_name', defaultID: 'default_gauze_id' },
};

interface TemplateIndex {
  /** Templates entered so far. */
  count: number;
  byNumber: Map<string, TemplatePartData[]>;
}

/** Turns the components of the catalog's designs into templates, and finds the template of a part again. */
export class TemplateUtil extends NoInstance {
  /** The template class of each part code. Start-up fills it: the classes themselves use this one. */
  static readonly DATAS: Record<string, new (raw: JsonMap) => TemplatePartData> = {};

  private static readonly indexes = new WeakMap<readonly TemplatePartData[], TemplateIndex>();

  /**
   * The template of a component. The caller adds it to the scheme and sets its parent. A component that no template
   * exists for is reported and gives none.
   * @param record the component as the server sent it
   * @param schemeType the scheme's own when empty
   * @param code the part code; when empty it follows from the component number
   * @param access makes an accessory of what would be a main bar
   */
  static createPart(
    record: JsonMap,
    scheme: SchemePartData,
    schemeType = '',
    code = '',
    access = false,
  ): TemplatePartData | null {
    code ||= PartVocabulary.retrieveCode(String(record.mpart_id ?? ''), schemeType || scheme.type, access) ?? '';
    const sources = SOURCES[code];
    const Template = TemplateUtil.DATAS[code];
    if (!sources || !Template) {
      const name = record.mpart_name ?? record.mpart_id ?? '';
      const message = `方案“${scheme.label}”的构件“${name}”无法识别，已忽略！`;
      ReferLogics.instance.notice.tip(new NoticeData(null, message, 'warning', '建库'));
      return null;
    }
    const fields: JsonMap = {
      code,
      id: record.id,
      number: record.mpart_id,
      schemeType: scheme.type,
      schemeID: scheme.id,
    };
    for (const [field, key] of Object.entries(sources)) fields[field] = record[key];
    if (sources.expressions) {
      fields.lapA = TemplateUtil.lapFields(record.lap_a);
      fields.lapB = TemplateUtil.lapFields(record.lap_b);
    }
    // A mullion's bars are found wherever the mullion lies.
    if (code === PartCode.SECTION_STICK) fields.position = 'T_0';
    if (code === PartCode.CORNER) fields.multiColor = (scheme as { multiColor?: boolean }).multiColor;
    return new Template(fields);
  }

  private static lapFields(record: unknown): JsonMap {
    const { mpart_id, position_code, type, line } = (record ?? {}) as JsonMap;
    return { number: mpart_id, position: position_code, type, line };
  }

  static createLap(fields: JsonMap | undefined): TemplateLapData {
    return new TemplateLapData(fields);
  }

  /**
   * The scheme's first template for such a part. Bars and hardware with a position are told apart by its edge, except
   * in mullions; what belongs to a sash is told apart by split and track.
   */
  static retrieveData(
    scheme: SchemePartData | null | undefined,
    code: string,
    number: string | number,
    track: string | number = 1,
    position = '',
    split: string | number = 1,
  ): TemplatePartData | null {
    if (!scheme?.templates) return null;
    const anywhere = scheme.type === SchemeType.STICK;
    const index = positionIndex(position);
    const found = TemplateUtil.numbered(scheme.templates, code, number).find((template) => {
      const {
        index: own,
        split: itsSplit,
        track: itsTrack,
      } = template as TemplatePartData & {
        index?: number;
        split?: string | number;
        track?: string | number;
      };
      if (!anywhere && TypeUtil.isType(template, 'IPosition') && own !== index) return false;
      return !TypeUtil.isType(template, 'IFan') || (equal(itsSplit, split) && equal(itsTrack, track));
    });
    return found ?? null;
  }

  static retrieveFan(scheme: SchemePartData, id: string | number): TemplateFanData | null {
    const wanted = String(id);
    const fan = scheme.templates.find((template) => template.code === PartCode.FAN && template.id === wanted);
    return (fan as TemplateFanData | undefined) ?? null;
  }

  /** @param originate 1 an option of a series, otherwise one of a corner post */
  static retrieveOrderOption(id: string | number, originate: number): TemplateOrderOptionData | null {
    const { foptions, coptions } = DWConfig.instance.order;
    return (originate === 1 ? foptions : coptions).get(String(id)) ?? null;
  }

  /** The templates of a code and component number, in the scheme's order. The index grows with the list. */
  private static numbered(
    templates: readonly TemplatePartData[],
    code: string,
    number: string | number,
  ): readonly TemplatePartData[] {
    let index = TemplateUtil.indexes.get(templates);
    if (!index || index.count > templates.length)
      TemplateUtil.indexes.set(templates, (index = { count: 0, byNumber: new Map() }));
    for (; index.count < templates.length; index.count++) {
      const template = templates[index.count]!;
      const key = `${template.code} ${template.number}`;
      const same = index.byNumber.get(key);
      if (same) same.push(template);
      else index.byNumber.set(key, [template]);
    }
    return index.byNumber.get(`${code} ${number}`) ?? [];
  }
}

/** Split and track numbers, stored as number or as text; a missing one equals nothing. */
const equal = (a: string | number | undefined, b: string | number | undefined): boolean =>
  a !== '' && b !== '' && a != null && Number(a) === Number(b);
