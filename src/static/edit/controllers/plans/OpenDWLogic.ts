import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Opening the editor from another page. */
export class OpenDWLogic extends DWLogic {}
