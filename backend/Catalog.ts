import { createHash } from 'node:crypto';
import { withAddresses } from './demo/addresses';
import type { DemoFile, DemoRecord, DemoStore } from './demo/DemoStore';

/** The demo store as clients see it: every file under its full address. */
export class Catalog {
  readonly tables: Omit<DemoStore, 'files' | 'plans'>;
  /** By path. */
  readonly files: ReadonlyMap<string, DemoFile>;
  /** Changes with the demo's records and addresses. Clients then drop the replies and drawings that they keep. */
  readonly revision: string;

  /** @param base "http://host:port/" */
  constructor(
    demo: DemoStore,
    readonly base: string,
  ) {
    const { files, plans, ...tables } = demo;
    this.files = files;
    this.tables = withAddresses(tables, base);
    const hash = createHash('sha256').update(`${demo.revision} ${base}`);
    for (const file of files.values()) if (file.type === 'application/json') hash.update(file.body);
    this.revision = hash.digest('hex').slice(0, 16);
  }

  /** The labels of a province, a city and a district, joined by blanks. */
  readonly areaText = (...ids: unknown[]): string => {
    const labels: string[] = [];
    let nodes = this.tables.regions;
    for (const id of ids) {
      const node = nodes.find((region) => region.value === id);
      if (!node) break;
      labels.push(String(node.label));
      nodes = (node.children ?? []) as readonly DemoRecord[];
    }
    return labels.join(' ');
  };
}
