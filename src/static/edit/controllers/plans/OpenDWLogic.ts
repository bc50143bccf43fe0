import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import type { RawSection } from '@edit/document/walls/readOutline';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { assign } from '@edit/framework/records/assign';
import { D3InvokeType } from '@edit/model3d/D3InvokeType';
import { ProjectOpenNewestCommand } from '@edit/workflow/kept/ProjectOpenNewestCommand';
import { LibraryFlow } from '@edit/workflow/library/LibraryFlow';

const { ALONE, EDIT, HOME, MAX3D, MENNU, ORDER, SELECT, WALL } = D3InvokeType;

/** What was measured at a wall opening. */
interface Site {
  readonly projectId?: string;
  readonly arcInfo?: { readonly arcLength: number } | null;
  outLine?: readonly RawSection[];
}

/** What another page wants from the editor. Lengths in mm. */
export interface Invocation {
  /** A `D3InvokeType`. */
  readonly invokeType: number;
  /** The page begins by itself: the library stays closed. */
  readonly start?: boolean;
  readonly planname?: string;
  readonly customername?: string;
  readonly customertel?: string;
  length?: number;
  readonly width?: number;
  readonly height?: number;
  readonly projectInfo?: Site[];
  readonly projectType?: string;
  readonly type_id?: string;
  readonly price?: string;
  readonly unit?: string;
  readonly isMine?: boolean;
  /** The plan is there already. */
  readonly planLoaded?: boolean;
  readonly frame_id?: string;
}

/** Product types of a model: doors have "3" and "21", windows all others. */
const typeOf = ({ type_id: type = '' }: Invocation): string => (['3', '21'].includes(type) ? '21' : '20');

/** Opening the editor from another page. */
export class OpenDWLogic extends DWLogic {
  /** Sets the editor up for what another page wants from it. */
  openFromCVN(invocation: Invocation): void {
    const { customername = '', customertel = '', invokeType, planname, start } = invocation;
    const { yun } = this.config;
    this.resetArcOutLine(invocation);
    this.init();
    if (invokeType === ALONE) return;

    const isNew = [HOME, MAX3D, MENNU, SELECT, WALL].includes(invokeType as never);
    if (isNew) assign(yun, { planname: planname || ProjectUtil.createName(), customername, customertel });
    if ([HOME, MENNU, SELECT].includes(invokeType as never)) assign(yun, { length: 2000, width: 0, height: 2000 });
    if (invokeType === WALL) this.takeSite(invocation);
    if (invokeType === EDIT || invokeType === MAX3D) this.takeModel(invocation);

    const wanted = invokeType === WALL ? invocation.projectInfo?.[0]?.projectId : '';
    if (wanted) return this.open(wanted);
    if (isNew && !start) return this.logics.modeling.displayView(true, LibraryFlow.PLATFORM);
    if (invokeType !== EDIT && invokeType !== ORDER) return;
    this.logics.modeling.displayView(false);
    if (!invocation.planLoaded && invocation.frame_id) this.open(invocation.frame_id);
  }

  private init(): void {
    this.logics.toolBar.switchMode('editor');
    this.config.yun.modelChanged = false;
    this.logics.d3Preview.prepare().catch(() => {}); // a failure is told when the model is to be shown
  }

  private open(id: string): void {
    this.execute(new ProjectOpenNewestCommand(id));
  }

  private takeSite({ height, length, projectInfo, projectType, width }: Invocation): void {
    const size = { length: length || 2000, width: width || 2000, height: height || 2000 };
    assign(this.config.yun, { ...size, projectInfo: projectInfo ?? null, projectType: projectType ?? null });
  }

  private takeModel(invocation: Invocation): void {
    const { height = 2000, isMine = true, length = 2000, price = '', unit = '', width = 0 } = invocation;
    const model = { type_id: typeOf(invocation), price, unit, isMine };
    assign(this.config.yun, { ...model, length, width, height });
    const { projectInfo = null, projectType = null } = invocation;
    if (invocation.invokeType === EDIT) assign(this.config.yun, { projectInfo, projectType });
  }

  /** An arched site is designed flat: as long as its arc. */
  private resetArcOutLine(invocation: Invocation): void {
    const [site] = invocation.projectInfo ?? [];
    const { arcLength } = site?.arcInfo ?? {};
    if (!site || !arcLength) return;
    const height = -(invocation.height ?? 2000);
    const corners = [
      { x: 0, y: 0 },
      { x: arcLength, y: 0 },
      { x: arcLength, y: height },
      { x: 0, y: height },
    ];
    site.outLine = corners.map((start, i) => [start, corners[(i + 1) % corners.length]!] as const);
    invocation.length = arcLength;
  }
}
