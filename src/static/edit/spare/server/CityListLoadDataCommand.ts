/*
 * Loads the region tree into the shared city data: processExecute requests it, and processResult
 * hangs the provinces under china and enters regions in a map by their value. A reply that is no
 * array changes nothing there, and the command ends either way.
 */
import { CityData } from '@edit/catalog/business/CityData';
import type { RegionNode } from '@edit/catalog/holders/HolderCityData';
import { LoadDataCommand } from '@edit/server/http/LoadDataCommand';
import type { Reply } from '@edit/server/http/Reply';

/** Provinces with their cities and districts. */
export class CityListLoadDataCommand extends LoadDataCommand {
  constructor() {
    super({ revokable: false });
  }

  override processExecute(): void {
    this.processLoad(`${this.config.erpHost}api/area/get_allarea`, { deep: 3 }, { shared: true });
  }

  override processResult(reply: Reply): void {
    const datas = this.payloadOf(reply);
    const { city } = this.config;
    if (Array.isArray(datas)) {
      const provinces = (datas as RegionNode[]).map((raw) => new CityData(raw));
      city.china.children = provinces;
      // With china in the loop, provinces get their parent the same way as cities do.
      for (const region of [city.china, ...provinces]) {
        city.map.set(region.value, region);
        for (const child of region.children ?? []) {
          child.parent = region;
          city.map.set(child.value, child);
        }
      }
      city.list = provinces;
      city.loaded = true;
    }
    this.commandEnd();
  }
}
