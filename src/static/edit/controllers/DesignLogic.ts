import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The shell of the editor: modes, panels, loading view. */
export class DesignLogic extends DWLogic {}
