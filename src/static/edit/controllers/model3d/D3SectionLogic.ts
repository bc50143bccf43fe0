import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Cross-sections for the 3D model. */
export class D3SectionLogic extends DWLogic {}
