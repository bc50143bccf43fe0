import type { PackData } from '@edit/catalog/business/PackData';
import type { BomData, PackSettings } from '@edit/catalog/products/BomData';
import { parseMap } from '@edit/framework/records/VO';
import type { Reply } from '../http/Reply';
import { CatalogLoadCommand } from './CatalogLoadCommand';
import { PACKS } from './seriesSources';

/** What the server's numbers from 1 on let the packing list contain. */
const CONTENTS: readonly (keyof PackSettings)[] = [
  'frame',
  'stick',
  'fanGlass',
  'fanYarn',
  'fanGauze',
  'glassBright',
  'glassActive',
  'corner',
];

/** How a series is packed. */
export class PackListLoadDataCommand extends CatalogLoadCommand<PackData, BomData> {
  constructor(series: BomData) {
    super(PACKS, series);
  }

  override processResult(reply: Reply): Promise<void> {
    const rules = parseMap(reply.datas)?.pakc_rules;
    for (const rule of Array.isArray(rules) ? (rules as unknown[]) : []) {
      const content = typeof rule === 'number' ? CONTENTS[rule - 1] : undefined;
      if (content) this.query.packSettings[content] = true;
    }
    return super.processResult(reply);
  }
}
