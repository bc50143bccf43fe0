import { PartCode } from '@edit/codes/PartCode';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { type JsonMap, parseMap } from '@edit/framework/records/VO';
import { LoadDataCommand } from '@edit/server/http/LoadDataCommand';
import type { Reply } from '@edit/server/http/Reply';
import type { Fields } from '@edit/server/http/request';
import { runLoads } from '@edit/server/runLoads';
import { productFields } from './modelFields';
import { ModelFindCommand } from './ModelFindCommand';

/** In seconds: models take their pictures along. */
const PATIENCE = 90;

/** Puts the 3D model of a plan into the platform's model zone, where its share link finds it. */
export class ModelSaveCVNCommand extends LoadDataCommand {
  /** The plan has no published model yet. */
  private adding = false;

  /** @param type_id category of a new model, and `gc_id` its group */
  constructor(
    private readonly project: ProjectData,
    private readonly type_id: string,
    private readonly gc_id: string,
  ) {
    super({ revokable: false });
  }

  override async processExecute(): Promise<void> {
    const { config, logics, project } = this;
    const model = config.threed.project;
    if (!model) return;
    if (!(await this.findModel())) return;
    await model.ready;
    // Customers would see a window that nobody can open.
    if (!(await model.fetchMetals())) return void CVPrompt.show('五金模型没有加载完整，请检查网络后重新发布！');
    const record = this.fieldsOf(model) as JsonMap;
    if (!project.thumbData) {
      await new Promise((resolve) => setTimeout(resolve)); // lets the loading view appear first
      await logics.sketch.updateThumb(project, true);
    }
    const { registX, registY, registZ, sectionOffsetY, sillOffsetY } = model;
    const offsets = [sillOffsetY, sectionOffsetY, registX, registY, registZ] as const;
    const thumb = project.thumbData as string | null;
    const { lightMaterial } = config.yun;
    if (!(await logics.d3Export.export4CVN(model.data, thumb, record, lightMaterial, config.accessLen, ...offsets)))
      return;
    const address = `${config.cvnHost}mapi/index.php?app=model_zone&fnn=doorwin_save`;
    await this.untilEnd(() => this.processChange(address, record as Fields, { timeoutSec: PATIENCE }));
  }

  /**
   * Asks for a published model of the plan: another window may have made one, or the answer may have got lost. A second
   * one would leave the first without an owner.
   * @returns false when the platform doesn't tell
   */
  private async findModel(): Promise<boolean> {
    const { project } = this;
    if (!project.yun3d_id) {
      const load = new ModelFindCommand(project);
      await runLoads([load]);
      if (!load.success) return false;
    }
    this.adding = !project.yun3d_id;
    return true;
  }

  private fieldsOf({ height, length, width }: { length: number; width: number; height: number }): Fields {
    const { project } = this;
    const { id, label, sourcetype, totalPrice, yun3d_id } = project;
    return {
      ...(this.adding ? { type_id: this.type_id, gc_id: this.gc_id } : { yun3d_id }),
      planid: id,
      model_name: label,
      m_price: totalPrice,
      sourcetype,
      m_unit: '1',
      hasCorner: project.parts.find('code', PartCode.CORNER).length ? '2' : '1',
      ...productFields(project),
      m_length: String(Math.round(length)),
      m_width: String(Math.round(width)),
      m_height: String(Math.round(height)),
      app: 'model_zone',
      fnn: 'doorwin_save',
    };
  }

  override processResult({ datas }: Reply): void {
    const { url_glb, yun3d_id } = parseMap(datas) ?? {};
    if (this.adding && yun3d_id) this.project.yun3d_id = String(yun3d_id);
    if (url_glb) this.logics.d3Preview.displaySuccess(true, String(url_glb));
    else CVPrompt.show('模型发布成功！');
    this.config.yun.modelChanged = true;
    this.commandEnd();
  }

  override processDefault(): void {
    CVPrompt.show('模型发布失败！');
  }
}
