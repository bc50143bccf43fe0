import { SchemeBomCornerData } from '@edit/catalog/schemes/SchemeBomCornerData';
import { SchemeCornerData } from '@edit/catalog/schemes/SchemeCornerData';
import { SchemeFrameData } from '@edit/catalog/schemes/SchemeFrameData';
import { SchemeLeafData } from '@edit/catalog/schemes/SchemeLeafData';
import type { SchemePartData } from '@edit/catalog/schemes/SchemePartData';
import { SchemeStickData } from '@edit/catalog/schemes/SchemeStickData';
import { SchemeStickFanData } from '@edit/catalog/schemes/SchemeStickFanData';
import { SchemeTransferData } from '@edit/catalog/schemes/SchemeTransferData';
import type { TemplateSectionData } from '@edit/catalog/templates/bars/TemplateSectionData';
import { PositionData } from '@edit/catalog/templates/PositionData';
import type { TemplateFanData } from '@edit/catalog/templates/TemplateFanData';
import type { TemplateFrameData } from '@edit/catalog/templates/TemplateFrameData';
import type { TemplateLeafData } from '@edit/catalog/templates/TemplateLeafData';
import type { ParentTemplate, TemplatePartData } from '@edit/catalog/templates/TemplatePartData';
import { TemplateUtil } from '@edit/catalog/templates/TemplateUtil';
import { PartCode } from '@edit/codes/PartCode';
import { SchemeType } from '@edit/codes/SchemeType';
import { StickShape } from '@edit/codes/StickShape';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { type JsonMap, parseMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { decodeBody } from '../http/request';

/** A transfer frame as a leaf uses it. */
export interface TransferUse {
  readonly track: unknown;
  readonly scheme: SchemeTransferData;
  readonly leaf: SchemeLeafData;
}

/** What closes a sash. Its template waits until the materials are loaded. */
export interface FanFill {
  readonly leaf: SchemeLeafData;
  readonly fan: TemplateFanData;
  /** None when the sash was sent without one. */
  readonly fill: { readonly default_id?: unknown; readonly option_ids?: unknown } | null;
  /** Formulas added to width and height. */
  readonly offset_w: unknown;
  readonly offset_h: unknown;
}

interface Kind {
  /** A SchemeType where it isn't the design's own. */
  readonly type?: string;
  /** A PartCode where it doesn't follow from the component's number. */
  readonly code?: string;
  readonly access?: boolean;
}

/** The server writes nested lists as such or as their JSON text. */
function listOf(value: unknown): readonly JsonMap[] {
  const list = typeof value === 'string' ? decodeBody(value) : value;
  return Array.isArray(list) ? (list as JsonMap[]) : [];
}

/** Turns the catalog's designs into schemes with a template for each of their components. */
export class SchemeBuilder extends NoInstance {
  static frame({ positions, metals, ...rest }: JsonMap): SchemeFrameData {
    const raw = { ...rest, mpart_id: 'MZK' };
    const scheme = new SchemeFrameData(raw);
    const frame = main(scheme, raw) as TemplateFrameData;
    frame.positions = listOf(positions).map(({ parts, ...position }) => new PositionData(position));
    listOf(positions).forEach(({ parts }, i) => {
      for (const bar of bars(scheme, parts, frame, PartCode.SECTION_FRAME))
        (bar as TemplateSectionData).enableArc = frame.positions[i]!.enableArc;
    });
    for (const metal of listOf(metals)) add(scheme, metal, frame, { code: PartCode.METAL_FRAME });
    return scheme;
  }

  static stick({ parts, ...rest }: JsonMap): SchemeStickData | null {
    if (!parts) return null;
    const { left_wiring, right_wiring } = listOf(parts).find(({ mpart_id }) => mpart_id === 'TZL') ?? {};
    const mpart_id = rest.shape === StickShape.VERTICAL ? 'ST' : 'HT';
    const raw = { ...rest, left_wiring, right_wiring, mpart_id };
    const scheme = new SchemeStickData(raw);
    bars(scheme, parts, main(scheme, raw), PartCode.SECTION_STICK);
    return scheme;
  }

  static stickFan({ parts, ...rest }: JsonMap): SchemeStickFanData | null {
    if (!parts) return null;
    const raw = { ...rest, mpart_id: 'MSZT' };
    const scheme = new SchemeStickFanData(raw);
    bars(scheme, parts, main(scheme, raw), PartCode.SECTION_STICK_FAN);
    return scheme;
  }

  /** A series offers a corner post of the catalog: the post is entered by itself. */
  static corner({ parts, systurn_id, ...rest }: JsonMap): SchemeBomCornerData | null {
    if (!parts) return null;
    const { corners } = DWConfig.instance.scheme;
    const id = String(rest.id);
    if (!corners.get(id)) corners.set(id, new SchemeCornerData(rest));
    const raw = { ...rest, corner_id: id, id: systurn_id, mpart_id: 'MZJ' };
    const scheme = new SchemeBomCornerData(raw);
    const post = main(scheme, raw, { type: SchemeType.CORNER });
    for (const part of listOf(parts)) add(scheme, part, post, { type: SchemeType.CORNER });
    return scheme;
  }

  /** @param uses,fills get what the leaf needs from further loads */
  static leaf(raw: JsonMap, uses: TransferUse[], fills: FanFill[]): SchemeLeafData | null {
    const { fans, conver_arr, leafall_img, ...rest } = raw;
    if (!leafall_img) return null;
    const image = String(leafall_img);
    const picture = image.includes('http') ? image : `${DWConfig.instance.erpHost}${image.slice(1)}`;
    const own = { ...rest, leafall_img: picture, mpart_id: 'MZS' };
    const scheme = new SchemeLeafData(own);
    const leaf = main(scheme, own) as TemplateLeafData;
    for (const { conver_id, track } of listOf(conver_arr)) {
      const id = String(conver_id ?? '');
      if (id && id !== '0') uses.push({ track, scheme: transferOf(id), leaf: scheme });
    }
    for (const fan of listOf(fans)) fills.push(addFan(scheme, leaf, fan));
    return scheme;
  }

  /** A transfer frame gets a set of templates for each use; they belong to the leaf. */
  static transfer({ track, scheme, leaf }: TransferUse): void {
    const { positions, ...rest } = parseMap(scheme.raw) ?? {};
    const parent = leaf.part as TemplateLeafData;
    parent.editTime = Math.max(parent.editTime, Number(rest.edit_time) || 0);
    const transfer = add(scheme, { ...rest, track, mpart_id: 'MZHK' }, parent);
    for (const { parts } of listOf(positions))
      for (const part of listOf(parts)) add(scheme, { ...part, track }, transfer);
  }
}

function add(
  scheme: SchemePartData,
  raw: JsonMap,
  parent: TemplatePartData | null,
  { type, code, access }: Kind = {},
): TemplatePartData | null {
  const template = TemplateUtil.createPart(raw, scheme, type, code, access);
  if (!template) return null;
  template.parent = parent as ParentTemplate | null;
  scheme.templates.push(template);
  return template;
}

function main(scheme: SchemePartData, raw: JsonMap, kind?: Kind): TemplatePartData {
  scheme.part = add(scheme, raw, null, kind);
  if (!scheme.part) throw new Error(`design ${scheme.id} has no main component`);
  return scheme.part;
}

/** Bars that stand together: the first of the main kind is the main bar, those after it are its accessories. */
function bars(scheme: SchemePartData, parts: unknown, parent: TemplatePartData, kind: string): TemplatePartData[] {
  let access = false;
  return listOf(parts).flatMap((part) => {
    const bar = add(scheme, part, parent, { access });
    access ||= bar?.code === kind;
    return bar ?? [];
  });
}

/** Known by its id alone until it is loaded. */
function transferOf(id: string): SchemeTransferData {
  const { transfers } = DWConfig.instance.scheme;
  if (!transfers.get(id)) transfers.set(id, new SchemeTransferData({ id }));
  return transfers.get(id)!;
}

function addFan(scheme: SchemeLeafData, leaf: TemplateLeafData, raw: JsonMap): FanFill {
  leaf.editTime = Math.max(leaf.editTime, Number(raw.edit_time) || 0);
  const fan = add(scheme, { ...raw, mpart_id: 'MDS' }, leaf) as TemplateFanData;
  fan.shape = leaf.shape;
  for (const part of listOf(raw.parts)) add(scheme, part, fan);
  for (const metal of listOf(raw.metals)) {
    const place = { leaf_order: fan.split, tracks_order: fan.track };
    // Hardware of a sash is told apart by its catalog record, and knows its bar by number.
    const bound = { ...metal, ...place, number: metal.mpart_id, mpart_id: metal.id };
    add(scheme, bound, fan, { code: PartCode.METAL_FAN });
  }
  const { within_l: offset_w, within_h: offset_h } = raw;
  return { leaf: scheme, fan, fill: parseMap(raw.fill), offset_w, offset_h };
}
