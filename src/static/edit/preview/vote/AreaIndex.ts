/** A province, city or area as the server lists it. */
export interface Region {
  label: string;
  value: string;
  children?: Region[];
}

/** The same for a picker: `id` is its place among those beside it. */
export interface AreaEntry {
  label: string;
  value: string;
  id: number;
}

const entriesOf = (regions: readonly Region[] = []): AreaEntry[] =>
  regions.map(({ label, value }, id) => ({ label, value, id }));

/** The three levels of the country's areas. */
export class AreaIndex {
  constructor(private readonly provinces: readonly Region[]) {}

  getProvs(): AreaEntry[] {
    return entriesOf(this.provinces);
  }

  getCitysByProvId(province: number): AreaEntry[] {
    return entriesOf(this.provinces[province]?.children);
  }

  getAreasByCityId(province: number, city: number): AreaEntry[] {
    return entriesOf(this.provinces[province]?.children?.[city]?.children);
  }
}
