/*
 * Gathers the packing data of a plan and stores it on the project as packa. Two independent walks
 * feed it: exportPackages sorts the parts into groups and turns them into numbered lines, with
 * packFan deciding for sashes and their glass, while formulasOf evaluates the packing formulas of
 * each module. needPackage is cleared in the same step that stores the result, so an exception on
 * the way leaves it untouched.
 */
import type { SchemeBomCornerData } from '@edit/catalog/schemes/SchemeBomCornerData';
import { FanType } from '@edit/codes/FanType';
import { isPart, type Module } from '@edit/codes/kinds';
import { LeafType } from '@edit/codes/LeafType';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartData } from '@edit/document/parts/PartData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { NoticeData } from '@edit/framework/messages/NoticeData';
import type { JsonMap } from '@edit/framework/records/VO';
import { UIDUtil } from '@edit/framework/utils/UIDUtil';
import { MathUtil } from '@edit/geometry/MathUtil';
import { VariableUtil } from '@edit/quotation/formula/VariableUtil';

/** What a series packs by itself, in the order of the list, with the marks on the packages. */
const MARKS = {
  frame: '框',
  stick: '梃',
  fanGlass: '玻扇',
  fanYarn: '纱扇',
  fanGauze: '其他扇',
  glassBright: '固玻',
  glassActive: '扇玻',
  corner: '转角料',
} as const;
type Group = keyof typeof MARKS;

const round = (length: number): number => MathUtil.float(length, 2);
const box = ({ height, width }: { height: number; width: number }): JsonMap => ({
  width: round(width),
  height: round(height),
});

/** Makes the packing list of a plan: one line for each frame, bar, sash, glass and post that is packed by itself. */
export class ProjectExportPackageCommand extends DWCommand {
  constructor(private readonly project: ProjectData) {
    super({ revokable: false });
  }

  override processExecute(): void {
    const { project } = this;
    const frames = project.modules.filter((module) => PartUtil.inHost(module)).map((module) => this.formulasOf(module));
    const packa: JsonMap = { packaging: this.exportPackages(), holeNumber: project.number, frames };
    Object.assign(project, { packa, needPackage: false });
  }

  private exportPackages(): JsonMap[] {
    // Each group gets its empty list up front, so the lookup in pack can't miss, and the order of
    // MARKS becomes the order of the lines.
    const groups = new Map<Group, { part: PartData; size: JsonMap }[]>(
      Object.keys(MARKS).map((group) => [group as Group, []]),
    );
    const pack = (group: Group, part: PartData, size: JsonMap): void => {
      // A part without a bom, or whose settings don't switch its group on, is left out and doesn't
      // count in the totals either.
      if (part.bom?.packSettings[group]) groups.get(group)!.push({ part, size });
    };
    for (const part of this.project.parts.toArray()) {
      if (!PartUtil.inHost(part)) continue;
      if (isPart(part, PartCode.FRAME)) pack('frame', part, box(part));
      else if (isPart(part, PartCode.SECTION_STICK)) pack('stick', part, { length: round(part.layout.length) });
      else if (isPart(part, PartCode.CORNER)) pack('corner', part, { length: round(part.height) });
      else if (isPart(part, PartCode.FAN)) packFan(part, pack);
    }
    // Has to wait until the parts are all sorted in, since each line carries the total over the
    // groups.
    const total = [...groups.values()].reduce((sum, { length }) => sum + length, 0);
    // Entries are sorted by bale before they are numbered, so the running number follows that
    // order. With 12 packages in all, 3 of them frames, the second frame's detail reads 12-框-3-2.
    return [...groups].flatMap(([group, entries]) =>
      entries
        .sort((a, b) => (a.part.bale < b.part.bale ? -1 : a.part.bale > b.part.bale ? 1 : 0))
        .map(({ part, size }, i) => ({
          id: UIDUtil.generate(),
          hostBale: part.host?.bale ?? '',
          bale: part.bale,
          mark: MARKS[group],
          ...size,
          detail: [total, MARKS[group], entries.length, i + 1].join('-'),
        })),
    );
  }

  /** What the series wants to know for the packages of a frame or corner post. */
  private formulasOf(module: Module): JsonMap {
    const isCorner = isPart(module, PartCode.CORNER);
    // A corner takes just the formulas whose turnId matches the cornerID of its scheme, other
    // modules take all their packs. Without a bom the list is empty, and so are the joined texts
    // below.
    const formulas = isCorner
      ? (module.bom?.cornerPacks ?? []).filter(
          ({ turnId }) => turnId === (module.scheme as SchemeBomCornerData).cornerID,
        )
      : (module.bom?.packs ?? []);
    const results = formulas.map(({ formula, label: name }) => {
      const { code, data, error } = VariableUtil.value(formula, module, this.project, 2);
      const origin = isCorner ? '包装公式' : `${module.bale}包装`;
      // A failed formula is reported but stops nothing: its result stays in the list, with empty
      // data if there is no value.
      if (code === 400) this.logics.notice.tip(new NoticeData(module, error ?? '', 'warning', origin));
      return { name, formula, data: String(data ?? '') };
    });
    // The same results, paired in three ways. Name 长, formula W+10 and value 210 give 长-W+10,
    // W+10-210 and 长-210.
    return {
      bale: module.bale,
      hostID: module.id,
      hostBale: module.bale,
      formula: results.map(({ formula, name }) => `${name}-${formula}`).join(),
      value: results.map(({ data, formula }) => `${formula}-${data}`).join(),
      detail: results.map(({ data, name }) => `${name}-${data}`).join(),
    };
  }
}

function packFan(fan: PartFanData, pack: (group: Group, part: PartData, size: JsonMap) => void): void {
  const { layout, leaf, type } = fan;
  const size = box({ width: layout.length, height: layout.height });
  // These two kinds are packed whole, so they leave before any glass is looked for.
  if (type === FanType.YARN) return pack('fanYarn', fan, size);
  if (type === FanType.GAUZE) return pack('fanGauze', fan, size);
  const opens = leaf?.type === LeafType.ACTIVE;
  if (opens) pack('fanGlass', fan, size);
  // The glass is listed with its own size but under the sash, whose bale and settings apply. An
  // opening sash can so give two lines, while any other gives at most one, for its glass, which
  // then counts as fixed.
  const fill = PartUtil.retrieveFillInFan(fan);
  if (fill)
    pack(opens ? 'glassActive' : 'glassBright', fan, box({ width: fill.layout.length, height: fill.layout.height }));
}
