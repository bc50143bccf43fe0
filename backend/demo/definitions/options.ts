/** A question that is asked when a window is ordered; formulas know the answer by `param_code`. */
export interface OptionDefinition {
  readonly name: string;
  readonly param_code: string;
  readonly param_def?: string;
  readonly param_list?: string;
  /** Gives the choices; may name only options that stand before it. */
  readonly formula?: string;
  /** "1" chosen, "2" typed. */
  readonly editType?: '1' | '2';
  /** "2" marks the option that offers a casing. */
  readonly showPosition?: '1' | '2';
  readonly optional?: true;
  readonly propertyA?: string;
  readonly propertyB?: string;
  readonly propertyC?: string;
  readonly propertyE?: string;
}

const FEET: OptionDefinition = { name: '吊脚高度', param_code: 'djgd', param_def: '0', param_list: '0,50,100' };
const REMARK: OptionDefinition = { name: '备注', param_code: 'bzsm', editType: '2', optional: true };

export const SERIES_OPTIONS: Readonly<Record<string, readonly OptionDefinition[]>> = {
  11: [
    {
      name: '包套类型',
      param_code: 'btlx',
      param_def: '无',
      param_list: '无,双包占中,双包占内,双包占外,半包占内,半包占外,内包套,外包套,双包占中无扣板',
      showPosition: '2',
    },
    // Choices are catalog numbers; the properties hold one value for each: profile, depth at a gusset plate, without one.
    {
      name: '包套材料',
      param_code: 'btcl',
      param_list: '包套平板,包套线条',
      propertyA: '包套平板,包套线条',
      propertyB: '20,25',
      propertyE: '15,18',
    },
    // Height and lap of the plates, in mm.
    { name: '扣板材料', param_code: 'btkb', param_list: '扣板40,扣板60', propertyB: '40,60', propertyC: '5,5' },
    FEET,
    { name: '安装方式', param_code: 'azfs', param_list: '干法,湿法' },
    { name: '窗套说明', param_code: 'ctsm', formula: "btlx=='无'?'无':'木纹,同框色'", optional: true },
    REMARK,
  ],
  12: [FEET, REMARK],
};

export const CORNER_OPTIONS: readonly OptionDefinition[] = [
  { name: '转角盖板', param_code: 'zjgb', param_list: '有,无' },
];

export const PACK_RULES = [{ name: '护角', formula: '4*cnt' }];
export const CORNER_PACK_RULES = [{ turn_id: '71', name: '珍珠棉', formula: '1' }];

/** What the packing list covers: frames, mullions, glass of sashes, glass of opening sashes, corner posts. */
export const PACK_RULE_NUMBERS = [1, 2, 3, 7, 8];
