import { PartCode } from '@edit/codes/PartCode';
import { TemplateSectionBattenData } from './bars/TemplateSectionBattenData';
import { TemplateSectionCornerData } from './bars/TemplateSectionCornerData';
import { TemplateSectionFanAccessData } from './bars/TemplateSectionFanAccessData';
import { TemplateSectionFanData } from './bars/TemplateSectionFanData';
import { TemplateSectionFrameAccessData } from './bars/TemplateSectionFrameAccessData';
import { TemplateSectionFrameData } from './bars/TemplateSectionFrameData';
import { TemplateSectionStickAccessData } from './bars/TemplateSectionStickAccessData';
import { TemplateSectionStickData } from './bars/TemplateSectionStickData';
import { TemplateSectionStickFanAccessData } from './bars/TemplateSectionStickFanAccessData';
import { TemplateSectionStickFanBattenData } from './bars/TemplateSectionStickFanBattenData';
import { TemplateSectionStickFanData } from './bars/TemplateSectionStickFanData';
import { TemplateSectionTransferAccessData } from './bars/TemplateSectionTransferAccessData';
import { TemplateSectionTransferData } from './bars/TemplateSectionTransferData';
import { TemplateCornerData } from './TemplateCornerData';
import { TemplateFanData } from './TemplateFanData';
import { TemplateFrameData } from './TemplateFrameData';
import { TemplateGauzeData } from './TemplateGauzeData';
import { TemplateGlassData } from './TemplateGlassData';
import { TemplateLeafData } from './TemplateLeafData';
import { TemplateMetalFanData } from './TemplateMetalFanData';
import { TemplateMetalFrameData } from './TemplateMetalFrameData';
import { TemplateStickData } from './TemplateStickData';
import { TemplateStickFanData } from './TemplateStickFanData';
import { TemplateTransferData } from './TemplateTransferData';
import { TemplateUtil } from './TemplateUtil';
import { TemplateYarnData } from './TemplateYarnData';

/** Lets TemplateUtil build templates. Start-up calls it before anything is loaded. */
export function registerTemplates(): void {
  Object.assign(TemplateUtil.DATAS, {
    [PartCode.FRAME]: TemplateFrameData,
    [PartCode.LEAF]: TemplateLeafData,
    [PartCode.FAN]: TemplateFanData,
    [PartCode.TRANSFER]: TemplateTransferData,
    [PartCode.STICK]: TemplateStickData,
    [PartCode.STICK_FAN]: TemplateStickFanData,
    [PartCode.CORNER]: TemplateCornerData,
    [PartCode.SECTION_FRAME]: TemplateSectionFrameData,
    [PartCode.SECTION_FRAME_ACCESS]: TemplateSectionFrameAccessData,
    [PartCode.SECTION_STICK]: TemplateSectionStickData,
    [PartCode.SECTION_STICK_ACCESS]: TemplateSectionStickAccessData,
    [PartCode.SECTION_FAN]: TemplateSectionFanData,
    [PartCode.SECTION_FAN_ACCESS]: TemplateSectionFanAccessData,
    [PartCode.SECTION_BATTEN]: TemplateSectionBattenData,
    [PartCode.SECTION_TRANSFER]: TemplateSectionTransferData,
    [PartCode.SECTION_TRANSFER_ACCESS]: TemplateSectionTransferAccessData,
    [PartCode.SECTION_STICK_FAN]: TemplateSectionStickFanData,
    [PartCode.SECTION_STICK_FAN_BATTEN]: TemplateSectionStickFanBattenData,
    [PartCode.SECTION_STICK_FAN_ACCESS]: TemplateSectionStickFanAccessData,
    [PartCode.SECTION_CORNER]: TemplateSectionCornerData,
    [PartCode.GLASS]: TemplateGlassData,
    [PartCode.YARN]: TemplateYarnData,
    [PartCode.GAUZE]: TemplateGauzeData,
    [PartCode.METAL_FRAME]: TemplateMetalFrameData,
    [PartCode.METAL_FAN]: TemplateMetalFanData,
  });
}
