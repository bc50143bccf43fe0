import { CommData } from '../holders/CommData';

const fields = () => ({
  type: '',
  sapwood_id: '',
  sys_id: '',
  pro_id: '',
  sapwood_type: '',
  redirect: '',
  AxisSection_id: '',
  galss_id: '',
  fan_id: '',
  Axisxx: 0,
  Axisyy: 0,
  sapwoodGroupTotalID: 0,
  outInSideType: 0,
  kxSelectionArr: [] as unknown[],
  kxFanArr: [] as unknown[],
  kxBaseArr: [] as unknown[],
  kxOtherArr: [] as unknown[],
  lineSelection: [] as unknown[],
  lineFanArr: [] as unknown[],
  lineArr: [] as unknown[],
  allItemArr: [] as unknown[],
});

// The fields are the class's own, for both types and values.
// eslint-disable-next-line @typescript-eslint/no-unsafe-declaration-merging
export interface BasicData extends ReturnType<typeof fields> {}

/** What the drawing tool knows of the layout it edits. */
// eslint-disable-next-line @typescript-eslint/no-unsafe-declaration-merging
export class BasicData extends CommData {
  constructor(raw?: object | string | null) {
    super(raw, 'basic');
    Object.assign(this, fields());
  }
}
