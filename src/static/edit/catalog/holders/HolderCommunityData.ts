import type { CommunityData } from '../business/CommunityData';

/** The residential communities of the customer's area. */
export class HolderCommunityData {
  areaList: CommunityData[] = [];
  /** What the search field offers. */
  searchList: CommunityData[] = [];
}
