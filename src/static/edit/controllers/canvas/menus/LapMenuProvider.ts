import { LapTypeStick } from '@edit/codes/LapTypeStick';
import type { LapData } from '@edit/document/parts/LapData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { NoInstance } from '@edit/framework/core/NoInstance';

interface LapRow {
  label: string;
  value: string;
  img: string;
  start: boolean;
  origin: number;
  target: number;
}

/** A joint type in a context menu; the panel shows these as pictures. */
export interface LapMenuItem {
  name: string;
  value: string;
  img: string;
  selected: boolean;
  lap: LapData;
}

export interface LapMenu {
  name: string;
  sub: { show: boolean; node: string; children: LapMenuItem[] };
}

const row = (label: string, value: string, picture: number): LapRow => ({
  label,
  value,
  img: `./assets/images/lap/${picture}.png`,
  start: true,
  origin: 0,
  target: 0,
});

/** Offers the joint types of a mullion's two ends in its context menu. */
export class LapMenuProvider extends NoInstance {
  static readonly PROVIDER: readonly LapRow[] = [
    row('直接-通', LapTypeStick.DIRECT_T, 1),
    row('直接-断', LapTypeStick.DIRECT_D, 2),
    row('平分-左', LapTypeStick.DIVIDE_L, 3),
    row('平分-右', LapTypeStick.DIVIDE_R, 4),
    row('直接-左', LapTypeStick.DIRECT_L, 5),
    row('直接-右', LapTypeStick.DIRECT_R, 6),
  ];

  /** One menu for each end whose joint may be changed; none for anything that doesn't lie on an edge. */
  static getLapMenus(target: object | null): LapMenu[] {
    const { edge, parent, lapA, lapB } = (target ?? {}) as Partial<PartSectionData>;
    if (!edge) return [];
    const template = (parent as { template?: { shape: string } | null } | null | undefined)?.template;
    // Upright mullions are drawn from top to bottom, but named from bottom to top.
    const reversed = Boolean(template) && template!.shape !== 'free' && edge.direction === 'vertical';
    const [start, end] = reversed ? [lapB, lapA] : [lapA, lapB];
    const menus: LapMenu[] = [];
    if (start?.changable) menus.push(LapMenuProvider.getLapMenu(start, '起始搭接'));
    if (end?.changable) menus.push(LapMenuProvider.getLapMenu(end, '终止搭接'));
    return menus;
  }

  static getLapMenu(lap: LapData, name: string): LapMenu {
    const children = LapMenuProvider.PROVIDER.map(({ label, value, img }) => ({
      name: label,
      value,
      img,
      selected: value === lap.type,
      lap,
    }));
    return { name, sub: { show: false, node: 'img', children } };
  }
}
