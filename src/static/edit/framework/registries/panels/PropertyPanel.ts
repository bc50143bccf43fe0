import type { Panel } from './Panel';

export interface PropertyPanel extends Panel {
  mouseChildren: boolean;
  /** Sections for a sash, a mullion and the order, if there were any. */
  readonly content: { readonly fan?: object; readonly stick?: object; readonly order?: object };
  setData(data?: object | null): void;
  getData(): object | null;
  /** @param kind of part */
  refresh(kind?: unknown): void;
  restTab(): void;
  showOption(): void;
  showProjectOrder(): void;
  /** @param bale number of a frame or corner post */
  switchFrame(bale: string): void;
}
