/** The catalog tree: one brand, a casement and a sliding series, their products. */
export const BRAND = { id: '10', brand_name: '栎岸（演示）', brand_code: 'LA', distribution_id: '7', sn: 1 };

export const SERIES = [
  {
    id: '11',
    sys_name: 'LA70 平开系列',
    sys_code: 'LA70',
    multi_color: 1,
    in_baseline: '3,4,5,1,6',
    baseSite: '2',
    is_metals_h: 2,
    metalsHeightNumber: 2,
    is_show_metals_name: 2,
    planformText: '室内-室外',
    productDescription: '70 mm 断桥铝平开窗，内外双色',
    addDescription: '按框面积计价，开启扇与玻璃另计',
    soundInsulation: '35 dB',
    resistance: '5 kPa',
    waterTightness: '500 Pa',
    gasTightness: '8 级',
    heatInsulatingProperty: '2.0',
  },
  {
    id: '12',
    sys_name: 'LT120 推拉系列',
    sys_code: 'LT120',
    multi_color: 0,
    in_baseline: '3,4,5',
    baseSite: '2',
    planformText: '室内-室外',
    productDescription: '三轨推拉窗，带纱扇',
    addDescription: '按框面积计价，推拉扇与玻璃另计',
    soundInsulation: '30 dB',
    resistance: '4 kPa',
    waterTightness: '350 Pa',
    gasTightness: '6 级',
    heatInsulatingProperty: '2.8',
  },
] as const;

interface Product {
  readonly id: string;
  readonly sys_id: string;
  readonly pro_name: string;
  readonly pro_code: string;
  /** "20" window, "21" door. */
  readonly pro_type: string;
  /** Height of handles above the sill, in mm; 0 puts them at the middle of their bar. */
  readonly def_sill_h: number;
  /** What its picture shows. */
  readonly kind: 'casement' | 'slider' | 'door';
  /** Leaves of the series that this product lacks, by number. */
  readonly without?: readonly string[];
}

export const PRODUCTS: readonly Product[] = [
  {
    id: '1101',
    sys_id: '11',
    pro_name: '平开窗',
    pro_code: 'LA70C',
    pro_type: '20',
    def_sill_h: 0,
    kind: 'casement',
  },
  // One leaf fewer than the window, so that changing the product of a plan finds one that can't be kept.
  {
    id: '1102',
    sys_id: '11',
    pro_name: '平开门',
    pro_code: 'LA70M',
    pro_type: '21',
    def_sill_h: 1050,
    kind: 'door',
    without: ['14'],
  },
  {
    id: '1201',
    sys_id: '12',
    pro_name: '推拉窗',
    pro_code: 'LT120C',
    pro_type: '20',
    def_sill_h: 0,
    kind: 'slider',
  },
];

/** Categories of the window library, three levels. */
export const CATEGORIES = [
  {
    id: '1',
    label: '住宅',
    children: [
      {
        id: '11',
        label: '平开',
        children: [
          { id: '111', label: '客厅' },
          { id: '112', label: '卧室' },
        ],
      },
      { id: '12', label: '推拉', children: [{ id: '121', label: '阳台' }] },
    ],
  },
];
