import { CommunityData } from '@edit/catalog/business/CommunityData';
import { parseMap, type JsonMap } from '@edit/framework/records/VO';
import { LoadDataCommand } from '../http/LoadDataCommand';
import type { Reply } from '../http/Reply';
import { given } from '../requestIDs';

export interface CommunitySearch {
  readonly province_id: string;
  readonly city_id: string;
  readonly area_id: string;
  readonly searchKey: string;
}

/** Residential communities of a region. */
export class CommunitySearchCommand extends LoadDataCommand {
  constructor(private readonly search: CommunitySearch) {
    super({ revokable: false });
  }

  override processExecute(): void {
    const { province_id: province, city_id: city, area_id: region, searchKey } = this.search;
    // The servers' own spelling.
    const vars = { qtype: 'name', province, city, region, ...given({ querty: searchKey }) };
    this.processCall('client/get_community', vars, 18, 'scheme_public/get_community');
  }

  override processResult(reply: Reply): void {
    const raws = parseMap(this.payloadOf(reply))?.list;
    if (Array.isArray(raws))
      this.config.community.areaList = (raws as JsonMap[]).map(
        ({ id, name, street }) => new CommunityData({ community_id: id, name, street }),
      );
    this.commandEnd();
  }
}
