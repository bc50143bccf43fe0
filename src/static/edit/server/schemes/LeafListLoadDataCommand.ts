/*
 * Loads leaf designs and then what they depend on: hardware, transfer frames and the materials of
 * their sashes. The query's uses and fills are the shared state that says what the leaves need.
 * From them, complete works out the missing loads, runs them together, builds the fill templates
 * through the FILLS table, and then marks leaves with failed loads and renews the plan's parts.
 */
import type { ProductData } from '@edit/catalog/products/ProductData';
import type { SchemeLeafData } from '@edit/catalog/schemes/SchemeLeafData';
import { FanType } from '@edit/codes/FanType';
import { SchemeType } from '@edit/codes/SchemeType';
import type { Command } from '@edit/framework/commands/Command';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import type { DWConfig } from '@edit/framework/session/DWConfig';
import type { LoadDataCommand } from '../http/LoadDataCommand';
import { idsToLoad, markLacking, markRefused } from '../lacking';
import { GauzeListLoadDataCommand } from '../materials/GauzeListLoadDataCommand';
import { YarnListLoadDataCommand } from '../materials/YarnListLoadDataCommand';
import { type Arrival, CatalogLoadCommand } from '../products/CatalogLoadCommand';
import type { Scope } from '../requestIDs';
import { runLoads } from '../runLoads';
import { FillBuilder } from './FillBuilder';
import { GlassSchemesLoadDataCommand } from './GlassSchemesLoadDataCommand';
import type { FanFill } from './SchemeBuilder';
import { LEAFS, missingHardware, type WantedLeafs } from './schemeSources';
import { TransferLoadDataCommand } from './TransferLoadDataCommand';

/**
 * Ties types of sashes to one material: where it is held, how it is loaded and how its template is
 * built. A type must stand in one entry only, since each matching entry would build a template for
 * the same sash.
 */
interface FillKind {
  readonly fans: readonly number[];
  readonly held: (config: DWConfig) => { get(id: string): object | undefined };
  readonly create: (ids: readonly string[], query: WantedLeafs) => LoadDataCommand;
  /** @param report what the catalog doesn't have; false when it couldn't be asked */
  readonly build: (fill: FanFill, report: boolean) => void;
}

/** What closes the sashes of each type. */
const FILLS: readonly FillKind[] = [
  {
    fans: [FanType.BRIGHT, FanType.GLASS],
    held: ({ scheme }) => scheme.glasses,
    create: (ids, { loadOption }) => new GlassSchemesLoadDataCommand(ids, loadOption),
    build: FillBuilder.glass,
  },
  {
    fans: [FanType.YARN],
    held: ({ profile }) => profile.yarns,
    create: (ids) => new YarnListLoadDataCommand(ids),
    build: FillBuilder.yarn,
  },
  {
    fans: [FanType.GAUZE],
    held: ({ profile }) => profile.gauzes,
    create: (ids) => new GauzeListLoadDataCommand(ids),
    build: FillBuilder.gauze,
  },
];

/** Designs of leaves, with all that their sashes need. */
export class LeafListLoadDataCommand extends CatalogLoadCommand<SchemeLeafData, WantedLeafs> {
  /** @param publishType 2 also for withdrawn ones */
  constructor(scope: Scope<ProductData>, loadOption = false, publishType = 1) {
    // Each command starts with its own empty uses and fills; complete relies on them holding the
    // entries of its leaves by the time it runs.
    super(LEAFS, { scope, loadOption, publishType, uses: [], fills: [] });
  }

  /** All side by side; templates are built in their order once the materials are there. A failed load is reported. */
  protected override async complete({
    records,
    fresh,
  }: Arrival<SchemeLeafData, WantedLeafs>): Promise<readonly Command[]> {
    // Leaves that were there already have their templates.
    const isNew = ({ leaf }: { leaf: SchemeLeafData }): boolean => fresh.includes(leaf);
    const uses = this.query.uses.filter(isNew);
    const transfers = uses.length ? new TransferLoadDataCommand(uses) : null;
    const kinds = FILLS.map(({ build, create, fans, held }) => {
      // Fills of leaves that were there already count too, so their missing materials are asked
      // for again; only the building below is limited to new leaves.
      const fills = this.query.fills.filter(({ fill, fan }) => fill && fans.includes(fan.type));
      const ids = [...new Set(fills.flatMap((fill) => FillBuilder.optionsOf(fill)))];
      const missing = idsToLoad(ids, (id) => held(this.config).get(id));
      // A kind without any option ids gets no fills, so build isn't called for it. If nothing is
      // missing, load is null and the templates are built from what the config holds.
      return { build, fills: ids.length ? fills : [], load: missing.length ? create(missing, this.query) : null };
    });
    const done = [...missingHardware(records), transfers, ...kinds.map(({ load }) => load)].filter(
      (load) => load !== null,
    );
    // Has to end before the templates are built, because build looks the materials up in the
    // config. It resolves after failures as well, hence the checks of success below.
    await runLoads(done);
    if (transfers && !transfers.success) markLacking(...uses.map(({ leaf }) => leaf)); // also after a refusal
    // Without a load, lost is undefined and report is true, as the config already had its say. A
    // lost load turns report off, so the catalog isn't blamed for a material that couldn't be
    // asked for.
    for (const { build, fills, load } of kinds) for (const fill of fills.filter(isNew)) build(fill, !load?.lost);
    this.reportEmpty(this.query.fills.filter(isNew));
    // One failed load of any kind marks all fresh leaves, not just those that needed it.
    if (done.some(({ success }) => !success)) markRefused(...fresh);
    if (fresh.length) this.renewParts();
    return done;
  }

  /** Parts that were drawn with a design that lacked something go on with the whole one. */
  private renewParts(): void {
    const { leafs } = this.config.scheme;
    // Compared by identity: a part is renewed if the config now holds another object under its
    // scheme id, while a part that already has the held one is left alone.
    for (const part of this.plan?.parts.toArray() ?? [])
      if (part.schemeType === SchemeType.LEAF && part.scheme !== (leafs.get(part.schemeID) ?? null))
        part.invalidateProductBom();
  }

  private reportEmpty(fills: readonly FanFill[]): void {
    for (const { fill, fan } of fills)
      if (!fill && fan.type !== FanType.GAUZE) {
        const text = `单扇：${fan.label} 没有导入玻纱/防盗网方案，可能导致边材数据验证不通过！`;
        CVAlert.show('提示：', text);
      }
  }
}
