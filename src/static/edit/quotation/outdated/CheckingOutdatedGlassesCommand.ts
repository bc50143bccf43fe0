import type { SchemeGlassData } from '@edit/catalog/schemes/SchemeGlassData';
import type { TemplateGlassData } from '@edit/catalog/templates/TemplateGlassData';
import { FanType } from '@edit/codes/FanType';
import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { ValidateStateConsts } from '@edit/codes/ValidateStateConsts';
import type { LayerData } from '@edit/document/fills/LayerData';
import { LayerUtil } from '@edit/document/fills/LayerUtil';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { FillRail } from '@edit/document/rails/FillRail';
import { hasOption } from '@edit/edits/parts/OfferedChangeCommand';
import { OutdatedDatasCommand } from './OutdatedDatasCommand';

type Glass = PartGlassData | FillRail;

const [SCHEME, TECHNICS, PANE] = ['玻璃方案', '玻璃工艺', '玻璃'] as const;

/** Finds glass that is no longer offered: its make-up, panes or processing. */
export class CheckingOutdatedGlassesCommand extends OutdatedDatasCommand {
  private readonly failedFrames = new Set<PartFrameData>();

  override processExecute(): void {
    this.failedFrames.clear();
    this.outdated = false;
    for (const fan of this.plan!.partsOf(PartCode.FAN)) {
      const fill = fan.type === FanType.BRIGHT || fan.type === FanType.GLASS ? PartUtil.retrieveFillInFan(fan) : null;
      if (!isPart(fill, PartCode.GLASS) || !fill.scheme) continue; // a design that is gone as a whole has its own notice
      const pieces = fill.temGlass && fan.rail ? fan.fillRails : null;
      for (const glass of pieces?.length ? pieces : [fill]) this.checkGlass(glass, fill.temGlass, fan);
    }
  }

  private checkGlass(fill: Glass, template: TemplateGlassData | null, fan: PartFanData): void {
    const reject = (message: string): void => {
      fill.glassInvalidated = true;
      this.failIn(fan, message, SCHEME);
    };
    const { glass } = fill;
    fill.glassInvalidated = false;
    if (!template?.optionGlasses?.length) reject(`请为编号：${fan.fanNumber}的单扇添加备选玻璃方案！`);
    else if (!glass) reject(fill.glassID ? `ID：${fill.glassID}的玻璃方案已被停用，请重新选择！` : '请选择玻璃方案！');
    else if (!hasOption(template.optionGlasses, glass)) {
      const { isPassGlass } = this.config.setting;
      fill.glassInvalidated = !isPassGlass;
      this.remove(fan, `编号：${glass.number}的玻璃方案已被移除，请重新选择！`, SCHEME, isPassGlass);
    } else {
      this.checkLayers(fill, glass, template, fan);
      this.checkTechnics(fill, glass, fan);
    }
  }

  private checkTechnics(fill: Glass, glass: SchemeGlassData, fan: PartFanData): void {
    const { technics } = fill;
    if (!technics || hasOption(glass.optionTechnicses, technics)) return;
    const { isPassGlassTechnics } = this.config.setting;
    fill.glassInvalidated = !isPassGlassTechnics;
    this.remove(fan, `编号：${technics.number}的玻璃工艺已被移除，请重新选择！`, TECHNICS, isPassGlassTechnics);
  }

  /** The panes follow the make-up as it is now. Those that are still there stay the same records: undo knows them. */
  private checkLayers(fill: Glass, glass: SchemeGlassData, template: TemplateGlassData, fan: PartFanData): void {
    const old = new Map((fill.layers ?? []).map((layer) => [layer.index, layer]));
    const layers = (LayerUtil.createDefaults(glass, template, fill) ?? []).map((fresh) => {
      const layer = old.get(fresh.index);
      old.delete(fresh.index);
      if (layer) this.checkLayer(layer, glass, fan);
      else {
        fresh.profile = null;
        fresh.layerInvalidated = true;
        this.failIn(fan, `编号：${glass.number}的玻璃方案层数有变化，请为第${fresh.index}层选择玻璃！`, PANE);
      }
      return layer ?? fresh;
    });
    for (const layer of old.values()) {
      const text = `编号：${glass.number}的玻璃方案中，第${layer.index}层已被删除，保存方案后下次打开该层玻璃不会保留！`;
      if (!layer.deleted) this.failIn(fan, text, PANE);
      else if (this.tip) this.notice(fan, text, 'notice', PANE);
      layer.deleted = true;
      layers.push(layer);
    }
    layers.sort((a, b) => a.index - b.index);
    if (layers.some((layer, i) => layer !== fill.layers?.[i])) fill.layers = layers;
  }

  private checkLayer(layer: LayerData, glass: SchemeGlassData, fan: PartFanData): void {
    const { index, profile, profileID, template } = layer;
    layer.deleted = false;
    layer.layerInvalidated = false;
    if (!template) return;
    const { isPassGlass } = this.config.setting;
    const reject = (message: string): void => {
      layer.layerInvalidated = true;
      this.failIn(fan, message, PANE);
    };
    if (!template.optionIDs.length) reject(`请为编号：${glass.number}的玻璃方案中，第${index}层添加备选玻璃！`);
    else if (!profile)
      reject(profileID ? `第${index}层，ID为${profileID}的玻璃已被停用，请重新选择！` : `第${index}层，请选择玻璃！`);
    else if (!template.optionIDs.includes(profile.id)) {
      layer.layerInvalidated = !isPassGlass;
      this.remove(fan, `第${index}层，编号为${profile.number}的玻璃已被移除，请重新选择！`, PANE, isPassGlass);
    }
  }

  /** The store's settings may let a plan pass with what was removed; the user is told in any case. */
  private remove(fan: PartFanData, message: string, originate: string, passes: boolean): void {
    const { frame } = fan;
    if (!passes) this.failIn(fan, message, originate);
    else {
      if (frame && !this.failedFrames.has(frame)) frame.passValidate = ValidateStateConsts.PASSED;
      this.notice(fan, message, 'notice', originate);
    }
  }

  private failIn(fan: PartFanData, message: string, originate: string): void {
    if (fan.frame) this.failedFrames.add(fan.frame);
    this.fail(fan, message, originate);
  }
}
