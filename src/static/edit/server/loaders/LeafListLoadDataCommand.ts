/*
 * Loads leaf designs and then, in `complete`, what their sashes need: first missing hardware, then
 * transfer templates, then the fills, kind by kind in the order of `FILLS`. The query carries the
 * lists `uses` and `fills`, which start empty and are read once the records have arrived. Missing
 * fill records are asked for on behalf of all the leaves in the answer, but templates, building
 * and notices are only for leaves that are fresh. Each stage is awaited before the next one
 * starts.
 */
import type { ProductData } from '@edit/catalog/products/ProductData';
import type { SchemeLeafData } from '@edit/catalog/resources/SchemeLeafData';
import { FanType } from '@edit/document/codes/FanType';
import type { Command } from '@edit/framework/commands/Command';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import type { DWConfig } from '@edit/framework/session/DWConfig';
import { type Arrival, CatalogLoadCommand } from './CatalogLoadCommand';
import { FillBuilder } from './FillBuilder';
import { GauzeListLoadDataCommand } from './GauzeListLoadDataCommand';
import { GlassSchemesLoadDataCommand } from './GlassSchemesLoadDataCommand';
import type { Scope } from './requestIDs';
import { runLoads } from './runLoads';
import type { FanFill } from './SchemeBuilder';
import { LEAFS, missingHardware, type WantedLeafs } from './schemeSources';
import { TransferLoadDataCommand } from './TransferLoadDataCommand';
import { YarnListLoadDataCommand } from './YarnListLoadDataCommand';

/**
 * Ties sash types to the place where their fill records are held, the load that fetches missing
 * ones and the builder that uses them. A further kind of fill needs only another row in `FILLS`.
 */
interface FillKind {
  readonly fans: readonly number[];
  readonly held: (config: DWConfig) => { get(id: string): unknown };
  readonly load: (ids: readonly string[], query: WantedLeafs) => Command;
  readonly build: (fill: FanFill) => void;
}

/** What closes the sashes of each type. */
const FILLS: readonly FillKind[] = [
  {
    fans: [FanType.BRIGHT, FanType.GLASS],
    held: ({ scheme }) => scheme.glasses,
    // Only this row uses the query, to pass `loadOption` on; the other two need nothing but the
    // ids.
    load: (ids, { loadOption }) => new GlassSchemesLoadDataCommand(ids, loadOption),
    build: (fill) => FillBuilder.glass(fill),
  },
  {
    fans: [FanType.YARN],
    held: ({ profile }) => profile.yarns,
    load: (ids) => new YarnListLoadDataCommand(ids),
    build: (fill) => FillBuilder.yarn(fill),
  },
  {
    fans: [FanType.GAUZE],
    held: ({ profile }) => profile.gauzes,
    load: (ids) => new GauzeListLoadDataCommand(ids),
    build: (fill) => FillBuilder.gauze(fill),
  },
];

/** Designs of leaves, with all that their sashes need. */
export class LeafListLoadDataCommand extends CatalogLoadCommand<SchemeLeafData, WantedLeafs> {
  /** @param publishType 2 also for withdrawn ones */
  constructor(scope: Scope<ProductData>, loadOption = false, publishType = 1) {
    // The two empty arrays are made anew for each command, so that loads running side by side
    // don't mix their sashes.
    super(LEAFS, { scope, loadOption, publishType, uses: [], fills: [] });
  }

  /** One load after the other: each builds on those before it. A failed one is reported, and the others go on. */
  protected override async complete({
    records,
    fresh,
  }: Arrival<SchemeLeafData, WantedLeafs>): Promise<readonly Command[]> {
    await runLoads(missingHardware(records), 1);
    // Leaves that were there already have their templates.
    const isNew = ({ leaf }: { leaf: SchemeLeafData }): boolean => fresh.includes(leaf);
    const uses = this.query.uses.filter(isNew);
    if (uses.length) await runLoads([new TransferLoadDataCommand(uses)]);

    for (const { fans, held, load, build } of FILLS) {
      // Entries without a fill drop out here and are left to `reportEmpty`.
      const fills = this.query.fills.filter(({ fill, fan }) => fill && fans.includes(fan.type));
      // Several sashes may name the same option, and the set keeps each id once: options a, b and
      // b, c give a, b, c.
      const ids = [...new Set(fills.flatMap((fill) => FillBuilder.optionsOf(fill)))];
      if (!ids.length) continue;
      // Only what isn't held yet is asked for: of a, b, c with b held, a and c are loaded. When
      // all are held, no request goes out, but the building below still takes place.
      const missing = ids.filter((id) => !held(this.config).get(id));
      if (missing.length) await runLoads([load(missing, this.query)]);
      // Has to follow the load above, so that the builder can find the records. Leaves that were
      // there before are left out, or they would be built a second time.
      fills.filter(isNew).forEach(build);
    }
    // Limited to fresh leaves, so that loading a known leaf again doesn't repeat its notices.
    this.reportEmpty(this.query.fills.filter(isNew));
    return [];
  }

  /**
   * Shows one notice for each sash without a fill, except gauze sashes, which may go without: of
   * three empty sashes with one gauze among them, two are named.
   */
  private reportEmpty(fills: readonly FanFill[]): void {
    for (const { fill, fan } of fills)
      if (!fill && fan.type !== FanType.GAUZE) {
        const text = `单扇：${fan.label} 没有导入玻纱/防盗网方案，可能导致边材数据验证不通过！`;
        CVAlert.show('提示：', text);
      }
  }
}
