import { AreaUtil } from '@edit/calculation/graph/AreaUtil';
import { EdgeUtil } from '@edit/calculation/graph/EdgeUtil';
import { FrameUtil } from '@edit/calculation/parts/FrameUtil';
import { FanUtil } from '@edit/calculation/parts/FanUtil';
import type { TemplateFanData } from '@edit/catalog/templates/TemplateFanData';
import type { TemplateFrameData } from '@edit/catalog/templates/TemplateFrameData';
import type { TemplateStickData } from '@edit/catalog/templates/TemplateStickData';
import { AreaCode } from './codes/AreaCode';
import { EdgeCode } from './codes/EdgeCode';
import { PartCode } from './codes/PartCode';
import { AreaData } from './graph/AreaData';
import { AreaStickFanData } from './graph/AreaStickFanData';
import { AreaSubData } from './graph/AreaSubData';
import { AreaTopData } from './graph/AreaTopData';
import { EdgeArcData } from './graph/EdgeArcData';
import { EdgeComplexData } from './graph/EdgeComplexData';
import { EdgeData } from './graph/EdgeData';
import { EdgeLineData } from './graph/EdgeLineData';
import { PartCornerData } from './parts/PartCornerData';
import { PartData } from './parts/PartData';
import { PartFanData } from './parts/PartFanData';
import { PartFrameData } from './parts/PartFrameData';
import { PartGauzeData } from './parts/PartGauzeData';
import { PartGlassData } from './parts/PartGlassData';
import { PartLeafData } from './parts/PartLeafData';
import { PartMetalFanData } from './parts/PartMetalFanData';
import { PartMetalFrameData } from './parts/PartMetalFrameData';
import { PartSectionBattenData } from './parts/PartSectionBattenData';
import { PartSectionCornerData } from './parts/PartSectionCornerData';
import { PartSectionFanAccessData } from './parts/PartSectionFanAccessData';
import { PartSectionFanData } from './parts/PartSectionFanData';
import { PartSectionFrameAccessData } from './parts/PartSectionFrameAccessData';
import { PartSectionFrameData } from './parts/PartSectionFrameData';
import { PartSectionSillData } from './parts/PartSectionSillData';
import { PartSectionStickAccessData } from './parts/PartSectionStickAccessData';
import { PartSectionStickData } from './parts/PartSectionStickData';
import { PartSectionStickFanAccessData } from './parts/PartSectionStickFanAccessData';
import { PartSectionStickFanBattenData } from './parts/PartSectionStickFanBattenData';
import { PartSectionStickFanData } from './parts/PartSectionStickFanData';
import { PartSectionTransferAccessData } from './parts/PartSectionTransferAccessData';
import { PartSectionTransferData } from './parts/PartSectionTransferData';
import { PartStickData } from './parts/PartStickData';
import { PartStickFanData } from './parts/PartStickFanData';
import { PartTransferData } from './parts/PartTransferData';
import { PartYarnData } from './parts/PartYarnData';
import { PartUtil } from './registry/PartUtil';
import { StickUtil } from '@edit/calculation/parts/StickUtil';

/** Lets the registries build a plan's records. Start-up calls it before any plan is made. */
export function registerRecords(): void {
  Object.assign(EdgeUtil.EDGES, {
    '': EdgeData,
    [EdgeCode.LINE]: EdgeLineData,
    [EdgeCode.ARC]: EdgeArcData,
    [EdgeCode.COMPLEX]: EdgeComplexData,
  });
  Object.assign(AreaUtil.DATAS, {
    '': AreaData,
    [AreaCode.TOP]: AreaTopData,
    [AreaCode.SUB]: AreaSubData,
    [AreaCode.STICK_FAN]: AreaStickFanData,
  });
  Object.assign(PartUtil.DATAS, {
    '': PartData,
    [PartCode.FRAME]: PartFrameData,
    [PartCode.LEAF]: PartLeafData,
    [PartCode.FAN]: PartFanData,
    [PartCode.TRANSFER]: PartTransferData,
    [PartCode.GLASS]: PartGlassData,
    [PartCode.YARN]: PartYarnData,
    [PartCode.GAUZE]: PartGauzeData,
    [PartCode.STICK]: PartStickData,
    [PartCode.STICK_FAN]: PartStickFanData,
    [PartCode.CORNER]: PartCornerData,
    [PartCode.METAL_FRAME]: PartMetalFrameData,
    [PartCode.METAL_FAN]: PartMetalFanData,
    [PartCode.SECTION_FRAME]: PartSectionFrameData,
    [PartCode.SECTION_FRAME_ACCESS]: PartSectionFrameAccessData,
    [PartCode.SECTION_STICK]: PartSectionStickData,
    [PartCode.SECTION_STICK_ACCESS]: PartSectionStickAccessData,
    [PartCode.SECTION_STICK_FAN]: PartSectionStickFanData,
    [PartCode.SECTION_STICK_FAN_BATTEN]: PartSectionStickFanBattenData,
    [PartCode.SECTION_STICK_FAN_ACCESS]: PartSectionStickFanAccessData,
    [PartCode.SECTION_TRANSFER]: PartSectionTransferData,
    [PartCode.SECTION_TRANSFER_ACCESS]: PartSectionTransferAccessData,
    [PartCode.SECTION_FAN]: PartSectionFanData,
    [PartCode.SECTION_FAN_ACCESS]: PartSectionFanAccessData,
    [PartCode.SECTION_BATTEN]: PartSectionBattenData,
    [PartCode.SECTION_CORNER]: PartSectionCornerData,
    [PartCode.SECTION_SILL]: PartSectionSillData,
  });
  Object.assign(PartUtil.BUILDERS, {
    [PartCode.FRAME]: (template: TemplateFrameData, deep: boolean, numEdges?: number) =>
      FrameUtil.createData(template, deep, numEdges),
    [PartCode.FAN]: (template: TemplateFanData, deep: boolean, numEdges?: number) =>
      FanUtil.createData(template, deep, numEdges),
    [PartCode.STICK]: (template: TemplateStickData, deep: boolean, numSegments?: number) =>
      StickUtil.createData(template, deep, numSegments),
  });
}
