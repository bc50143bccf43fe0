import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The list of findings. */
export class NoticeLogic extends DWLogic {}
