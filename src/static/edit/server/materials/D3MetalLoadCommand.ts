/*
 * Sends one request for a set of hardware ids and turns the rows of the reply into D3MetalData
 * records, which collect in metals for whoever ran the command. The constructor drops the id '0',
 * and when no id is left the command ends without a request.
 */
import { D3MetalData } from '@edit/catalog/materials/D3MetalData';
import { parseMap, type JsonMap } from '@edit/framework/records/VO';
import { LoadDataCommand } from '../http/LoadDataCommand';
import type { Reply } from '../http/Reply';

const NONE = '0';

/** Asks the platform for the 3D models of hardware items. Without an answer there are none. */
export class D3MetalLoadCommand extends LoadDataCommand {
  readonly metals: D3MetalData[] = [];
  private readonly ids: readonly string[];

  constructor(ids: readonly string[]) {
    super({ revokable: false });
    this.ids = ids.filter((id) => id !== NONE);
  }

  override processExecute(): void {
    if (!this.ids.length) return this.commandEnd();
    const fields = { app: 'modelshow', fnn: 'datainfo', mz_id: this.ids.join(',') };
    this.processLoad(`${this.config.cvnHost}mapi/index.php`, fields);
  }

  override processResult({ datas }: Reply): void {
    const list = parseMap(datas)?.list;
    // A list that is absent or not an array counts as empty, so the command still ends, with no
    // metals.
    for (const { id, m_code, m_path, files, acreageinfo } of Array.isArray(list) ? (list as JsonMap[]) : []) {
      const metal = new D3MetalData(String(id), String(m_code ?? ''));
      metal.m_path = String(m_path ?? '');
      metal.acreageinfo = String(acreageinfo ?? '');
      metal.files = (parseMap(files) ?? {}) as Record<string, string>;
      this.metals.push(metal);
    }
    this.commandEnd();
  }

  /**
   * Left empty, so a failed request adds nothing here and metals stays empty.
   */
  override processFault(): void {}
}
