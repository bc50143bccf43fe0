import { TextPlaceUtil } from '@edit/calculation/follow/TextPlaceUtil';
import type { TemplateLeafData } from '@edit/catalog/templates/TemplateLeafData';
import { FanType } from '@edit/document/codes/FanType';
import { LeafType } from '@edit/document/codes/LeafType';
import { PartCode } from '@edit/document/codes/PartCode';
import type { FillRail } from '@edit/document/parts/FillRail';
import { childrenOf } from '@edit/document/parts/kinds';
import type { PartCornerData } from '@edit/document/parts/PartCornerData';
import type { PartFillData } from '@edit/document/parts/PartFillData';
import type { PartGlassData } from '@edit/document/parts/PartGlassData';
import type { PartLeafData } from '@edit/document/parts/PartLeafData';
import { PartTextCornerData } from '@edit/document/parts/PartTextCornerData';
import type { PartTextData } from '@edit/document/parts/PartTextData';
import { PartTextFillRailData } from '@edit/document/parts/PartTextFillRailData';
import { PartTextGlassData } from '@edit/document/parts/PartTextGlassData';
import { PartTextLeafData } from '@edit/document/parts/PartTextLeafData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh, RefreshStage } from '@edit/framework/commands/Refresh';
import type { RectangleLike } from '@edit/geometry/plane/Rectangle';
import { showTexts } from './showTexts';

/**
 * Texts beside the parts: remarks of leaves, names of glass, labels of corner posts. Here their records are made, found
 * and placed; the sketch follows the plan's lists by itself.
 */
export class TextLogic extends DWLogic {
  private readonly drawing = new Refresh(RefreshStage.PARTS, () => {
    const { sketch } = this.views;
    if (sketch && this.plan) showTexts(this.plan, sketch.text);
  });

  update(): void {
    this.drawing.ask();
  }

  /** Puts all texts of leaves and fills back to their places, after sizes have changed. */
  updatePos(): void {
    const { plan } = this;
    if (!plan) return;
    TextPlaceUtil.placeAll(plan);
    this.update();
  }

  // --- remarks of opening leaves ---

  /** None for a fixed light, nor without a remark. The text isn't in the plan yet. */
  createLeaf(leaf: PartLeafData): PartTextLeafData | null {
    if (leaf.type !== LeafType.ACTIVE) return null;
    if (!leaf.planeRemark) leaf.planeRemark = (leaf.template as TemplateLeafData | null)?.planeRemark ?? '';
    if (!leaf.planeRemark) return null;
    return Object.assign(new PartTextLeafData({ type: 'leaf', label: leaf.planeRemark }), { leaf });
  }

  getLeaf(leaf: PartLeafData): PartTextLeafData | null {
    return this.plan?.leafTexts.find('leafID', leaf.id)[0] ?? null;
  }

  /** @param bounds of the leaf; none for a text that has its place */
  addLeaf(text: PartTextLeafData, bounds: RectangleLike | null = null): void {
    if (bounds) TextPlaceUtil.placeLeaf(text, bounds);
    this.plan?.leafTexts.set(text.id, text);
    this.update();
  }

  removeLeaf(text: PartTextLeafData): void {
    this.plan?.leafTexts.delete(text.id);
    this.update();
  }

  // --- names of glass and screens ---

  createGlass(glass: PartFillData): PartTextGlassData {
    return Object.assign(new PartTextGlassData({ type: 'glass' }), { glass });
  }

  createYarn(yarn: PartFillData): PartTextGlassData {
    return Object.assign(new PartTextGlassData({ type: 'yarn' }), { glass: yarn });
  }

  getGlasses(fill: PartFillData): PartTextGlassData | null {
    return this.plan?.glassTexts.find('glassID', fill.id)[0] ?? null;
  }

  /** New texts go to the middle of their fill. */
  addGlasses(texts: readonly PartTextGlassData[]): void {
    for (const text of texts) {
      if (!text.x && !text.y) TextPlaceUtil.placeGlass(text);
      this.plan?.glassTexts.set(text.id, text);
    }
    this.update();
  }

  removeGlasses(texts: readonly PartTextGlassData[]): void {
    for (const { id } of texts) this.plan?.glassTexts.delete(id);
    this.update();
  }

  /** The glasses of the leaf's fixed and glazed sashes. */
  getFanGlasses(leaf: PartLeafData): PartGlassData[] {
    const types: number[] = [FanType.BRIGHT, FanType.GLASS];
    const fans = childrenOf(leaf, PartCode.FAN).filter((fan) => types.includes(fan.type));
    return fans.flatMap((fan) => childrenOf(fan, PartCode.GLASS));
  }

  getFanYarns(leaf: PartLeafData): PartFillData[] {
    return childrenOf(leaf, PartCode.FAN).flatMap((fan) => childrenOf(fan, PartCode.YARN));
  }

  // --- labels of the pieces of a divided fill ---

  createFillRail(fillRail: FillRail): PartTextFillRailData {
    const text = Object.assign(new PartTextFillRailData({ type: 'fillRail' }), { fan: fillRail.fan, fillRail });
    TextPlaceUtil.placeFillRail(text);
    return text;
  }

  getFillRails(fillRails: readonly FillRail[]): PartTextFillRailData[] {
    return [...(this.plan?.fillRailTexts.find('fillRailID', ...fillRails.map(({ id }) => id)) ?? [])];
  }

  addFillRails(texts: readonly PartTextFillRailData[]): void {
    for (const text of texts) this.plan?.fillRailTexts.set(text.id, text);
    this.update();
  }

  removeFillRails(texts: readonly PartTextFillRailData[]): void {
    for (const { id } of texts) this.plan?.fillRailTexts.delete(id);
    this.update();
  }

  // --- labels of corner posts ---

  /** At the right or lower end of the post; none for a post without ends. */
  createCorner(corner: PartCornerData): PartTextCornerData | null {
    const { p1, p2 } = corner.edge ?? {};
    if (!p1 || !p2) return null;
    const place = { x: Math.max(p1.x, p2.x), y: Math.max(p1.y, p2.y) };
    return Object.assign(new PartTextCornerData({ type: 'corner', ...place }), { corner });
  }

  getCorner(corner: PartCornerData): PartTextCornerData | null {
    return this.plan?.cornerTexts.find('cornerID', corner.id)[0] ?? null;
  }

  addCorner(text: PartTextCornerData): void {
    this.plan?.cornerTexts.set(text.id, text);
    this.update();
  }

  removeCorner(text: PartTextCornerData): void {
    this.plan?.cornerTexts.delete(text.id);
    this.update();
  }

  /** Puts the label back onto the line of its post; along it the label stays where it is. */
  moveCorner(text: PartTextCornerData): void {
    TextPlaceUtil.seatCorner(text);
    this.update();
  }

  /** Draws the labels of pieces of a divided fill again. @param recentre puts them back to the middle */
  drawFillRails(rails: readonly FillRail[], recentre = false): void {
    if (recentre) for (const text of this.getFillRails(rails)) TextPlaceUtil.placeFillRail(text);
    this.update();
  }

  delLeaf(text: PartTextLeafData): void {
    this.notBuilt('delLeaf');
  }

  delText(text: PartTextData): void {
    this.notBuilt('delText');
  }

  changeTextFontSize(text: PartTextData, size: number): void {
    this.notBuilt('changeTextFontSize');
  }

  /** @param button where the toolbar's text button is on the screen */
  designText(on: boolean, button: RectangleLike | null = null): void {
    this.notBuilt('designText');
  }

  /** Opens an input at a place of the page, in pixels. */
  startEdit(x: number, y: number): void {
    this.notBuilt('startEdit');
  }

  hideInput(keep = false): void {
    this.notBuilt('hideInput');
  }

  inputText(view: object): void {
    this.notBuilt('inputText');
  }

  inputLeaf(view: object): void {
    this.notBuilt('inputLeaf');
  }

  inputFeet(view: object): void {
    this.notBuilt('inputFeet');
  }

  /** Lets a text follow the pointer. */
  mouseDown(event: object): void {
    this.notBuilt('mouseDown');
  }

  /** Takes over what was typed into an existing text. */
  changeContent(): void {
    this.notBuilt('changeContent');
  }

  /** Makes free texts of what was typed on the overlay. */
  addTexts(): void {
    this.notBuilt('addTexts');
  }

  inputTmpText(event: object): void {
    this.notBuilt('inputTmpText');
  }
}
