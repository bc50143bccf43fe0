import { AngleLabelUtil } from '@edit/calculation/follow/AngleLabelUtil';
import type { ProductData } from '@edit/catalog/products/ProductData';
import { ProductUtil } from '@edit/catalog/products/ProductUtil';
import type { SchemeFrameData } from '@edit/catalog/schemes/SchemeFrameData';
import type { SchemeLeafData } from '@edit/catalog/schemes/SchemeLeafData';
import { SchemeUtil } from '@edit/catalog/schemes/SchemeUtil';
import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { SchemeType } from '@edit/codes/SchemeType';
import { showViews } from '@edit/controllers/canvas/showViews';
import { FrameUtil } from '@edit/document/frames/FrameUtil';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { FrameAddCommand } from '@edit/edits/frames/FrameAddCommand';
import { FrameDelCommand } from '@edit/edits/frames/FrameDelCommand';
import { FrameSwitchProductCommand } from '@edit/edits/frames/FrameSwitchProductCommand';
import type { Command } from '@edit/framework/commands/Command';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh, RefreshStage } from '@edit/framework/commands/Refresh';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { assign } from '@edit/framework/records/assign';
import { createView } from '@edit/framework/registries/createView';
import type { Shape2D } from '@edit/geometry/plane/Shape2D';
import { isLacking } from '@edit/server/lacking';
import { LostDesignsLoadCommand } from '@edit/server/plans/LostDesignsLoadCommand';
import { BomLoadDetailCommand, isDetailed } from '@edit/server/products/BomLoadDetailCommand';
import { missingDesigns } from '@edit/server/products/missingDesigns';
import { runLoads } from '@edit/server/runLoads';
import type { FrameAngleBaleView } from '@edit/views/texts/FrameAngleBaleView';

/** Shapes of frames that can stand beside others, and of those that are always the first. */
const JOINED: readonly string[] = ['square', 'arc', 'missing_bl', 'missing_br', 'missing_tl', 'missing_tr'];
const ALONE: readonly string[] = ['circular', 'ladder_bl', 'ladder_br', 'ladder_tl', 'ladder_tr'];

const SIDE_LETTERS = ['l', 't', 'r', 'b'] as const;

/** Drawing frames. */
export class FrameLogic extends DWLogic {
  private readonly labels = new Refresh(RefreshStage.PARTS, () => this.showLabels());

  /** Labels the angles and joints of all frames anew. */
  createFrameAngleBale(): void {
    const { plan } = this;
    if (plan && AngleLabelUtil.update(plan, this.config.setting.hasRigupText)) this.showAngleLabels();
  }

  showAngleLabels(): void {
    this.labels.ask();
  }

  private showLabels(): void {
    const layer = this.views.sketch?.text.angulerText;
    if (!layer) return;
    const labels = this.plan?.anguleTexts.toArray() ?? [];
    const shown = new Set<object>(labels);
    const left = (layer.children as FrameAngleBaleView[]).filter(({ data }) => !shown.has(data));
    // A frame that moves gets new labels, and these the views of the old ones. No label ever changes.
    const fresh = labels.filter((label) => (label.view as FrameAngleBaleView | null)?.data !== label);
    for (const label of fresh) {
      const view = left.pop() ?? createView('FrameAngleBaleView', label);
      label.view = view && assign(view, { data: label });
    }
    showViews(layer, labels, fresh);
    this.views.sketch?.updateTexts();
  }

  /** Adds the first frame, lets one of a free shape be drawn, or asks where another one is to be joined. */
  addFrame(scheme: SchemeFrameData, selected = true): void {
    if (this.presenter.executing || !this.plan) return;
    const { frameAdded } = this.plan;
    const shape = scheme.part?.shape ?? '';
    if (shape === 'free') {
      if (frameAdded) this.logics.select.disselect();
      this.logics.frameFree.drawFreeStart(scheme);
    } else if (!frameAdded) {
      if (JOINED.includes(shape) || ALONE.includes(shape)) this.addFirst(scheme, null, selected);
    } else if (JOINED.includes(shape)) {
      this.logics.frameFree.drawShape = null; // of a frame that was refused
      this.logics.addOption.displayView(true, scheme, 'frame');
    }
  }

  /** Adds the first frame in the colours chosen last, and names the outdoor one, which the canvas doesn't show. */
  addFirst(scheme: SchemeFrameData, shape: Shape2D | null = null, selected = true): void {
    const adding = new FrameAddCommand(scheme, null, DockUtil.FREE, true, shape, selected);
    this.execute(adding);
    const { frame } = adding;
    if (!frame) return;
    const { bom, colors, multiColor } = frame;
    const usual = bom?.defaultColor?.b;
    if (multiColor && colors.b && usual && colors.b.id !== usual.id)
      CVPrompt.show(`室外色沿用上次的“${colors.b.label}”`);
  }

  /** @param frame by default the selected one */
  delFrame(frame: PartFrameData | null = null): void {
    const chosen = frame ?? this.logics.select.currSelected[0];
    if (!isPart(chosen, PartCode.FRAME)) return;
    const sides = [DockUtil.LEFT, DockUtil.TOP, DockUtil.RIGHT, DockUtil.BOTTOM];
    const [side, ...others] = sides.filter((each) => DockUtil.getNeighbour(chosen, each));
    if (others.length) return void CVPrompt.show('框所直接连接构件多于1个，删除失败！');
    // A corner post needs a frame to stand at.
    const neighbour = side === undefined ? null : DockUtil.getNeighbour(chosen, side);
    if (isPart(neighbour, PartCode.CORNER) && !ProjectUtil.getNearFrame(chosen, SIDE_LETTERS[side!]!))
      return void CVPrompt.show('请先删除关联的转角料！');
    this.execute(new FrameDelCommand(chosen));
  }

  /**
   * Gives frames another product, one after the other, since the user may be asked about each. What is drawn next has
   * the last product that was chosen.
   */
  switchProduct(frames: PartFrameData | readonly PartFrameData[], product: ProductData): void {
    const { plan } = this;
    const chosen = 'code' in frames ? [frames] : frames;
    const already = chosen.filter((frame) => frame.product === product);
    for (const { bale } of already) CVPrompt.show(`${'code' in frames ? '' : `框${bale}`}已经是该产品了，无需切换！`);
    if (already.length) this.logics.modeling.chooseProduct(product);
    const others = chosen.filter((frame) => !already.includes(frame));
    const { bom: series } = product;
    const loads: (Command & { readonly success: boolean })[] = others.length ? missingDesigns(product) : [];
    // The frames take colours and questions of the new series.
    if (others.length && series && !isDetailed(series)) loads.push(new BomLoadDetailCommand(series, false));
    // Designs that failed to load may still exist.
    if (others.length && plan && isLacking(plan)) loads.push(new LostDesignsLoadCommand(plan));
    if (!loads.length) return this.switchNext(others, product);
    void runLoads(loads).then(() => {
      // Failed loads have told the user. Another plan may be open by now.
      if (plan === this.plan && loads.every(({ success }) => success)) this.switchNext(others, product);
    });
  }

  private switchNext(frames: readonly PartFrameData[], product: ProductData): void {
    const [frame, ...others] = frames;
    if (!frame) return;
    const goOn = (): void => this.switchNext(others, product);
    const change = (): void => {
      this.execute(new FrameSwitchProductCommand(frame, product));
      if (frame.product === product) {
        this.logics.modeling.chooseProduct(product);
        CVPrompt.show('玻璃、搭接和下单选项已按新产品重置，请核对');
      }
      goOn();
    };
    const ask = (text: string, callback: () => void): void =>
      void CVAlert.show('提示', text, null, { label: '确定', callback }, { label: '取消', callback: goOn });

    if (!frame.home) return goOn();
    if (!FrameUtil.canSwitchProduct(frame, product)) {
      CVPrompt.show('该产品没有录入相关的框梃方案，请切换其他产品！');
      return goOn();
    }
    for (const { schemeID } of PartUtil.retrieveLeafsInFrame(frame)) {
      const scheme = SchemeUtil.retrieveData(schemeID, SchemeType.LEAF) as SchemeLeafData | null;
      if (!scheme && isLacking(frame.home.plan)) {
        CVPrompt.show('方案所需的建库数据加载失败，请稍后重试！');
        return goOn();
      }
      if (!scheme?.ispublish)
        return ask('方案已删除或下线，继续会删除相关的框梃扇，是否继续？', () => {
          const { toolBar } = this.logics;
          toolBar.deleteParts(toolBar.checkSchemeExist());
          this.switchNext(frames, product);
        });
      if (!ProductUtil.findReplacableLeaf(product, scheme))
        return ask(`产品“${product.label}”不包含${scheme.label}，相关扇会被删除，确定要替换吗？`, change);
    }
    change();
  }
}
