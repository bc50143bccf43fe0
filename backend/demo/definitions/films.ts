export interface FilmDefinition {
  /** Also the name of its file in `films`. */
  readonly id: string;
  /** "1" designing windows, "6" orders. */
  readonly kind: '1' | '6';
  readonly name: string;
}

/** Short tutorials, recorded from the running program. */
export const FILMS: readonly FilmDefinition[] = [
  { id: '1', kind: '1', name: '新建方案' },
  { id: '2', kind: '1', name: '打开门店的方案' },
  { id: '3', kind: '6', name: '查看与推进订单' },
  { id: '4', kind: '6', name: '方案一键下单' },
];
