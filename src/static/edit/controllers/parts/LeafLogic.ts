import type { SchemeLeafData } from '@edit/catalog/schemes/SchemeLeafData';
import { isPart } from '@edit/codes/kinds';
import { LeafType } from '@edit/codes/LeafType';
import { PartCode } from '@edit/codes/PartCode';
import { GlassUtil } from '@edit/document/fills/GlassUtil';
import type { AreaData } from '@edit/document/graph/AreaData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { LeafAddCommand } from '@edit/edits/leaves/LeafAddCommand';
import { LeafAllAddCommand } from '@edit/edits/leaves/LeafAllAddCommand';
import { LeafDelCommand } from '@edit/edits/leaves/LeafDelCommand';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { LeafFitUtil } from '@edit/tools/drawing/LeafFitUtil';
import { REFUSED } from '@edit/tools/drawing/REFUSED';
import { CanvasMode } from '@edit/views/pointer/CanvasMode';
import type { Hit } from '@edit/views/pointer/hitOf';

const FITS = 0x1890ff;
/** How strongly the opening under the pointer is tinted. */
const TINT = 0.15;

/** Leaves and their division into sashes. */
export class LeafLogic extends DWLogic {
  private scheme: SchemeLeafData | null = null;
  private mode: CanvasMode | null = null;

  /** Lets the user fill openings with a design, one click each, until a click beside them. */
  addLeaf(scheme: SchemeLeafData): void {
    this.scheme = scheme;
    if (this.mode?.active) return;
    this.logics.select.disselect();
    this.mode = CanvasMode.start({
      hover: (hit) => this.preview(hit),
      click: (hit) => this.fill(hit),
      end: () => {
        this.logics.assist.clearAssist();
        this.views.navigator?.cleanSelected();
      },
    });
  }

  /** The opening that a click would fill. */
  private preview({ data }: Hit): void {
    const { scheme } = this;
    const guides = this.views.sketch?.asist.lines;
    guides?.clear();
    const area = LeafFitUtil.findArea(data, scheme);
    if (!scheme || !area) return;
    const color = LeafFitUtil.refuse(scheme, area) ? REFUSED : FITS;
    guides?.trace(area.shapePoints, { color, closed: true, fill: TINT });
  }

  /** @returns whether there is anything to fill */
  private fill({ data }: Hit): boolean {
    const { scheme } = this;
    const area = LeafFitUtil.findArea(data, scheme);
    if (!scheme || area === undefined) return false;
    const refusal = area && LeafFitUtil.refuse(scheme, area);
    if (refusal) CVPrompt.show(refusal);
    else if (area) this.put(scheme, area);
    else if (LeafFitUtil.isTaken(data, scheme)) CVPrompt.show('该分格已有开扇，请先删除！');
    this.logics.assist.clearAssist();
    return true;
  }

  /** Keeps the glass when a sash is replaced by another, as when it is turned around. */
  private put(scheme: SchemeLeafData, area: AreaData): void {
    const latest = this.presenter.queue.commandsUndo.find((command) =>
      command instanceof LeafAddCommand
        ? command.area === area
        : command instanceof LeafDelCommand && command.leaf.area === area,
    );
    this.execute(new LeafAddCommand(scheme, area, true, latest instanceof LeafDelCommand ? latest : null));
    this.tellGlass([area]);
  }

  /** Tells the user when a new leaf has other glass than the rest, and one of the two was chosen by hand. */
  private tellGlass(areas: readonly AreaData[]): void {
    const leaves = areas.flatMap((area) => PartUtil.retrieveLeafByArea(area) ?? []);
    const asked = new Set<string>();
    for (const leaf of leaves) {
      const [glass] = PartUtil.retrieveGlassInLeaf(leaf);
      const label = glass ? GlassUtil.createGlassLabel(glass) : '';
      const kind = `${leaf.frame?.id} ${label}`;
      if (!label || asked.has(kind)) continue; // each search goes through the glass of the whole plan
      asked.add(kind);
      const others = GlassUtil.retrieveChosenBeside(leaf, leaves);
      if (others && others !== label) return void CVPrompt.show(`新扇的玻璃为“${label}”，其余为“${others}”`);
    }
  }

  /** Ends the tool. */
  addCancel(): void {
    this.mode?.end();
    this.mode = null;
  }

  /** Fills every opening that the design fits. */
  addAllLeaf(scheme: SchemeLeafData): void {
    const areas = (this.plan?.ownAreas ?? []).filter(
      (area) => LeafFitUtil.checkIsSub(area) && LeafFitUtil.checkFitLeaf(scheme, area),
    );
    if (!areas.length) return void CVPrompt.show('没有需要添加的区域！');
    CVPrompt.show(`添加区域：${areas.length}`);
    this.execute(new LeafAllAddCommand(scheme, areas));
    this.tellGlass(areas);
  }

  /** Fills what is still open with the product's fixed light. */
  addbright(): void {
    const [first] = this.config.product.data?.brights ?? [];
    const scheme = this.scheme?.category === LeafType.BRIGHT ? this.scheme : first;
    const areas = (this.plan?.ownAreas ?? []).filter((area) => LeafFitUtil.checkIsSub(area) && !area.hasLeafOrFan);
    if (!first || !scheme || !areas.length) return;
    this.scheme = scheme;
    this.execute(new LeafAllAddCommand(scheme, areas));
    this.tellGlass(areas);
  }

  /** @param leaf by default the selected one */
  delLeaf(leaf: PartLeafData | null = null): void {
    const chosen = leaf ?? this.logics.select.currSelected[0];
    if (isPart(chosen, PartCode.LEAF)) this.execute(new LeafDelCommand(chosen));
  }
}
