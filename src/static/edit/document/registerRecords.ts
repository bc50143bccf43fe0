/*
 * Fills the lookup tables that turn a code into a record class, for edges, areas and parts, and a
 * fourth that turns a part code into a function building the part from a template. The tables
 * belong to EdgeUtil, AreaUtil and PartUtil, and are changed in place, so whoever already holds
 * one sees the entries too. Each step writes its own table and reads none of the others, so their
 * order is free, and running the function again merely sets the same keys anew.
 */
import type { TemplateFanData } from '@edit/catalog/templates/TemplateFanData';
import type { TemplateFrameData } from '@edit/catalog/templates/TemplateFrameData';
import type { TemplateStickData } from '@edit/catalog/templates/TemplateStickData';
import { AreaCode } from '@edit/codes/AreaCode';
import { EdgeCode } from '@edit/codes/EdgeCode';
import { PartCode } from '@edit/codes/PartCode';
import { PartCornerData } from './corners/PartCornerData';
import { PartSectionCornerData } from './corners/PartSectionCornerData';
import { PartGauzeData } from './fills/PartGauzeData';
import { PartGlassData } from './fills/PartGlassData';
import { PartYarnData } from './fills/PartYarnData';
import { FrameUtil } from './frames/FrameUtil';
import { PartFrameData } from './frames/PartFrameData';
import { PartSectionFrameAccessData } from './frames/PartSectionFrameAccessData';
import { PartSectionFrameData } from './frames/PartSectionFrameData';
import { PartSectionSillData } from './frames/PartSectionSillData';
import { AreaData } from './graph/AreaData';
import { AreaSubData } from './graph/AreaSubData';
import { AreaTopData } from './graph/AreaTopData';
import { AreaUtil } from './graph/AreaUtil';
import { EdgeArcData } from './graph/EdgeArcData';
import { EdgeComplexData } from './graph/EdgeComplexData';
import { EdgeData } from './graph/EdgeData';
import { EdgeLineData } from './graph/EdgeLineData';
import { EdgeUtil } from './graph/EdgeUtil';
import { PartMetalFanData } from './hardware/PartMetalFanData';
import { PartMetalFrameData } from './hardware/PartMetalFrameData';
import { FanUtil } from './leaves/FanUtil';
import { PartFanData } from './leaves/PartFanData';
import { PartLeafData } from './leaves/PartLeafData';
import { PartSectionBattenData } from './leaves/PartSectionBattenData';
import { PartSectionFanAccessData } from './leaves/PartSectionFanAccessData';
import { PartSectionFanData } from './leaves/PartSectionFanData';
import { PartSectionTransferAccessData } from './leaves/PartSectionTransferAccessData';
import { PartSectionTransferData } from './leaves/PartSectionTransferData';
import { PartTransferData } from './leaves/PartTransferData';
import { PartSectionStickAccessData } from './mullions/PartSectionStickAccessData';
import { PartSectionStickData } from './mullions/PartSectionStickData';
import { PartStickData } from './mullions/PartStickData';
import { StickUtil } from './mullions/StickUtil';
import { PartData } from './parts/PartData';
import { PartUtil } from './parts/PartUtil';
import { AreaStickFanData } from './sashBars/AreaStickFanData';
import { PartSectionStickFanAccessData } from './sashBars/PartSectionStickFanAccessData';
import { PartSectionStickFanBattenData } from './sashBars/PartSectionStickFanBattenData';
import { PartSectionStickFanData } from './sashBars/PartSectionStickFanData';
import { PartStickFanData } from './sashBars/PartStickFanData';

/** Lets the registries build a plan's records. Start-up calls it before any plan is made. */
export function registerRecords(): void {
  // The values are the classes themselves, not instances. Object.assign takes whatever object it
  // is given, so the compiler reports neither a code left out here nor a class that doesn't suit
  // its code.
  Object.assign(EdgeUtil.EDGES, {
    '': EdgeData,
    [EdgeCode.LINE]: EdgeLineData,
    [EdgeCode.ARC]: EdgeArcData,
    [EdgeCode.COMPLEX]: EdgeComplexData,
  });
  // StickFanUtil compares an area's code with AreaCode.STICK_FAN to tell whether an edge lies
  // inside a divided sash, so that key and the code of such areas have to agree.
  Object.assign(AreaUtil.DATAS, {
    '': AreaData,
    [AreaCode.TOP]: AreaTopData,
    [AreaCode.SUB]: AreaSubData,
    [AreaCode.STICK_FAN]: AreaStickFanData,
  });
  // Registering from here keeps imports one-way: PartStickFanData, for one, imports PartUtil, so a
  // PartUtil that imported it back would form a cycle, in which a class may be extended before it
  // is defined. A new part class needs its line here to be found under its code.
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
  // Only these three codes get a builder here. Each function declares the template type of its own
  // code, but nothing checks it at run time, so the caller must pair code and template correctly.
  Object.assign(PartUtil.BUILDERS, {
    // The call goes through FrameUtil when the builder runs, not when it is registered. Without
    // numEdges, undefined is passed on, just as if the argument had been left out.
    [PartCode.FRAME]: (template: TemplateFrameData, deep: boolean, numEdges?: number) =>
      FrameUtil.createData(template, deep, numEdges),
    [PartCode.FAN]: (template: TemplateFanData, deep: boolean, numEdges?: number) =>
      FanUtil.createData(template, deep, numEdges),
    // The optional count means segments here, whereas for frames and sashes it means edges.
    [PartCode.STICK]: (template: TemplateStickData, deep: boolean, numSegments?: number) =>
      StickUtil.createData(template, deep, numSegments),
  });
}
