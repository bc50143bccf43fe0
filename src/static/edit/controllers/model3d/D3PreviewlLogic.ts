import type { ProjectData } from '@edit/document/plan/ProjectData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { Failures } from '@edit/framework/messages/Failures';
import { RunMode } from '@edit/framework/session/RunMode';
import { quietMoment } from '@edit/framework/utils/quietMoment';
import { type DesignModel, listOf } from '@edit/model3d/geometry/ModelPart';
import { showsSill } from '@edit/model3d/geometry/showsSill';
import type { D3SceneData } from '@edit/model3d/D3SceneData';
import type { SurfaceKit } from '@edit/model3d/scene/SurfaceKit';
import type { SectionQuality } from '@edit/model3d/SectionRequest';
import type { Euler, Object3D, Vector3 } from 'three';
import { D3MatBaseLogic } from './D3MatBaseLogic';

/** How long the parts take to come together before the sashes open, in ms. */
const RESTORED = 1000;
const NOTHING = '模型数据为空！';

/** The 3D preview of the plan. Its code and pictures are loaded when it is first opened. */
export class D3PreviewlLogic extends DWLogic {
  /** Where every part stood when the model was built. */
  private states: { node: Object3D; position: Vector3; rotation: Euler }[] = [];
  /** Number of the last model that was asked for: an earlier one isn't shown any more. */
  private shown = 0;
  /** The plan of the model that was shown last. The photo behind it shows the site of that plan. */
  private last: ProjectData | null = null;
  private code: ReturnType<typeof loadCode> | null = null;

  /** Loads the 3D code and its pictures, while the model may still be worked out. */
  load(): ReturnType<typeof loadCode> {
    return (this.code ??= loadCode(this.config.threed).catch((error: unknown) => {
      this.code = null; // the next press tries again
      throw error;
    }));
  }

  /** Gets the view ready as soon as the page has nothing else to do, so that it opens at once when it is wanted. */
  async prepare(): Promise<void> {
    if (!this.views.desinger3D) return;
    await quietMoment();
    D3MatBaseLogic.kit ??= (await this.load()).kit;
    const { d3MatGlass, d3MatProfile, d3MatWall } = this.logics;
    const usual = [d3MatProfile.getMaterial('', 'a'), d3MatGlass.getMaterial(''), d3MatWall.getMaterial('')];
    this.views.desinger3D.prepare(usual.flatMap((mat) => mat?.standardMat ?? []));
  }

  /** Shows the model that was worked out last. */
  preview(plan: ProjectData | null, quality: SectionQuality): void {
    this.config.sectionQuality = quality;
    this.logics.notice.displayView(false);
    const model = plan?.model as (DesignModel & { isFillNoBudget?: boolean; bomTips?: string }) | null | undefined;
    if (!plan || !model || !listOf(model.parts).length) {
      CVAlert.show('提示', '模型数据为空，请重新数据验证！', null, { label: '确定', callback: null });
      return;
    }
    if (model.isFillNoBudget && model.bomTips) CVPrompt.show(model.bomTips);
    // A plan that was saved may have been opened anew since.
    if (this.last && this.last !== plan && (!plan.id || this.last.id !== plan.id)) this.clearBackground();
    this.last = plan;
    const run = ++this.shown;
    this.build(model, plan, run).catch((error: unknown) => Failures.reportMissing(error));
  }

  private async build(data: DesignModel, plan: ProjectData, run: number): Promise<void> {
    const { logics } = this;
    const { dataOffSetX: x, dataOffSetY: y, threed } = this.config;
    const { D3ProjectModel, kit, PreviewWalls } = await this.load();
    D3MatBaseLogic.kit ??= kit;
    if (run !== this.shown) return;
    PreviewWalls.add(data, plan, { x, y });
    logics.d3Export.collectMaterial.length = 0;
    this.deleteProject();
    const project = (threed.project = new D3ProjectModel(data, new Set(Object.keys(plan.registParts))));
    this.views.desinger3D?.addModel(project);
    this.saveState(project);
  }

  private saveState(model: Object3D): void {
    this.states = [];
    model.traverse((node) => {
      // Where the whole stands is the user's matter.
      if (node !== model) this.states.push({ node, position: node.position.clone(), rotation: node.rotation.clone() });
    });
  }

  /** Puts the model back to how it was built. The next press opens it. */
  resetState(): void {
    const { threed } = this.config;
    threed.animation?.killAll();
    this.logics.d3Explode.free();
    let isMoved = false;
    for (const { node, position, rotation } of this.states) {
      if (node.position.equals(position) && node.rotation.equals(rotation)) continue;
      node.position.copy(position);
      node.rotation.copy(rotation);
      node.updateMatrix();
      isMoved = true;
    }
    void this.preparePlayer();
    // Without a graphics card, the page stands still for each new picture.
    if (isMoved) threed.redraw();
  }

  /** None for a model without sashes that open, or one that isn't whole yet. */
  private async preparePlayer(): Promise<void> {
    const { threed } = this.config;
    const { project } = threed;
    if (threed.animation || !project?.animation.leafs.length) return;
    const { D3Animation } = await import('@edit/model3d/scene/D3Animation');
    if (threed.project === project)
      threed.animation ??= new D3Animation(project.animation, project.fanContents, () => threed.redraw());
  }

  /** Opens the sashes, or closes them. */
  async playActions(): Promise<void> {
    const { threed } = this.config;
    if (!threed.project) return void CVAlert.show('提示', NOTHING);
    await this.preparePlayer();
    if (!threed.animation) return;
    const { d3Explode } = this.logics;
    const play = (): void => void threed.animation?.play();
    if (!d3Explode.isExploded) return play();
    d3Explode.restoreParts();
    setTimeout(play, RESTORED);
  }

  /** @param on apart, or together again */
  explode(on: boolean): void {
    if (!this.config.threed.project) return void CVAlert.show('提示', NOTHING);
    if (on) this.logics.d3Explode.explodeParts();
    else this.logics.d3Explode.restoreParts();
  }

  /** Leaves the 3D mode. */
  exit(): void {
    this.shown++;
    this.logics.d3Explode.free();
    this.deleteProject();
    this.logics.notice.displayView(true);
    this.views.desinger3D?.exit();
  }

  private deleteProject(): void {
    const { threed } = this.config;
    threed.animation?.free();
    threed.project?.free();
    threed.animation = threed.project = null;
    this.states = [];
  }

  /** Lets go of what all models share. */
  free(): void {
    const { d3Explode, d3MatGauze, d3MatGlass, d3MatProfile, d3MatWall, d3MatYarn, d3Section } = this.logics;
    for (const store of [d3Explode, d3MatWall, d3MatProfile, d3MatGlass, d3MatYarn, d3MatGauze, d3Section])
      store.free();
    this.config.threed.animation?.free();
    this.config.threed.animation = null;
  }

  /** Takes the photo away that the model was placed on. */
  clearBackground(): void {
    this.views.desinger3D?.clearImage();
  }

  /** Shows the code that leads to the published model. @param address of the model */
  displaySuccess(ok: boolean, address = ''): void {
    if (!ok || !address) return;
    const { cvnHost, erpHost, project, runMode, store } = this.config;
    const base = runMode === RunMode.ERP ? (erpHost ?? '') : `${cvnHost}win/`;
    const { channelID, companyID, storeID } = store.data!;
    const ids = `${companyID}-${channelID}-${storeID}-3-${project.data!.yun3d_id}`;
    this.views.saveModelSuccess?.createCode(base, address, ids, `${base}?url=${address}&u=${ids}`);
  }

  /** Shows finer or simpler bars. */
  changeSectionQuality(quality: SectionQuality): void {
    const { sectionInside, threed } = this.config;
    this.config.sectionQuality = quality;
    if (!threed.project) return void CVAlert.show('提示', NOTHING);
    for (const bar of threed.project.profiles) {
      if (bar.switchTo(quality)) continue;
      const section = this.logics.d3Section.getSection(bar.sectionID, quality);
      if (section) bar.create(section, quality, sectionInside);
    }
    threed.redraw();
  }

  /** @param mode 0 none, 1 all, 2 and 3 leave out one kind */
  displaySill(mode: number): void {
    for (const sill of this.config.threed.project?.windowSills ?? [])
      sill.visible = showsSill(mode, sill.number, sill.pos);
    this.config.threed.redraw();
  }
}

async function loadCode({ baseTextures }: D3SceneData): Promise<{
  D3ProjectModel: typeof import('@edit/model3d/scene/D3ProjectModel').D3ProjectModel;
  kit: SurfaceKit;
  PreviewWalls: typeof import('@edit/model3d/geometry/PreviewWalls').PreviewWalls;
}> {
  const code = Promise.all([
    import('@edit/model3d/scene/D3ProjectModel'),
    import('@edit/model3d/geometry/PreviewWalls'),
  ]);
  const { SurfaceKit } = await import('@edit/model3d/scene/SurfaceKit');
  const [[{ D3ProjectModel }, { PreviewWalls }], kit] = await Promise.all([code, SurfaceKit.load(baseTextures!)]);
  return { D3ProjectModel, kit, PreviewWalls };
}
