/*
 * Creates a record under the root name `basic` and gives it a fixed set of starting values: empty
 * texts, zeros and empty lists.
 */
import { CommData } from './CommData';

/**
 * A function, so that each record gets arrays of its own; with one shared object, a push in one
 * record would show in all.
 */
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

/**
 * The cast only tells the compiler of the added fields; their values come from `Object.assign` in
 * the constructor.
 */
const Base = CommData as unknown as new (
  raw?: object | string | null,
  rootName?: string,
) => CommData & ReturnType<typeof fields>;

/** What the drawing tool knows of the layout it edits. */
export class BasicData extends Base {
  constructor(raw?: object | string | null) {
    super(raw, 'basic');
    Object.assign(this, fields());
  }
}
