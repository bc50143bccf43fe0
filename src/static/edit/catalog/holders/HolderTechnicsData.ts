/** The kinds of glass technics; the technics themselves are profiles. */
export class HolderTechnicsData {
  typeList: { id: string; label: string }[] = [{ id: '-1', label: '全部' }];
  typeListLoaded = false;
}
