import { num, record } from '@edit/framework/records/record';
import { VO } from '@edit/framework/records/VO';
import { MarkPointConsts } from './MarkPointConsts';

/** A mark on a drawing; which way it points follows from its type. */
export class MarkPointData extends record(VO, {
  x: num('x', 0),
  y: num('y', 0),
  type: num('type', 0),
  direction: num('direction', 0),
}) {
  constructor(raw?: object | string | null) {
    super(raw, 'markpoint');
  }

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    this.data.direction =
      Number(this.data.type) === MarkPointConsts.TYPE_TRACK ? MarkPointConsts.DIR_HOR : MarkPointConsts.DIR_VER;
  }
}
