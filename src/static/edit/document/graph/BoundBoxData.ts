import { BaseData } from '@edit/framework/records/BaseData';
import { link, record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Matrix4 } from '@edit/geometry/space/Matrix4';
import { Vector3, type Vector3Like } from '@edit/geometry/space/Vector3';
import type { PartData } from '../parts/PartData';
import { PartUtil } from '../parts/PartUtil';

/** Front and back face, then inner and outer side; "bl" is bottom-left, "tc" top centre and so on. */
const POINTS = [
  ...(['fbl', 'fbr', 'ftl', 'ftr', 'bbl', 'bbr', 'btl', 'btr'] as const),
  ...(['ibc', 'itc', 'obc', 'otc', 'obl', 'otl', 'obr', 'otr'] as const),
] as const;

/** 3D box of a frame or corner post. Boxes of joined modules continue from each other, so each starts at its neighbour. */
export class BoundBoxData extends record(BaseData, {
  /** Side on which a corner post joins its neighbour: "left", "right", "top" or "bottom". */
  dir: text('dir'),
  partID: text('partID'),
  part: link<PartData>('partID', (id) => PartUtil.retrieveData(id)),
}) {
  declare fbl: Vector3;
  declare fbr: Vector3;
  declare ftl: Vector3;
  declare ftr: Vector3;
  declare bbl: Vector3;
  declare bbr: Vector3;
  declare btl: Vector3;
  declare btr: Vector3;
  declare ibc: Vector3;
  declare itc: Vector3;
  declare obc: Vector3;
  declare otc: Vector3;
  declare obl: Vector3;
  declare otl: Vector3;
  declare obr: Vector3;
  declare otr: Vector3;
  /** Orientation of the module, in memory only. */
  declare matrix: Matrix4;
  /** Whether the frame is bent along its width, and by how much that shortens it. In memory only. */
  declare arcY: boolean;
  declare arcOffset: number;

  constructor(raw?: object | string | null) {
    super(raw, 'boundBox');
  }

  protected override __initProp(): void {
    super.__initProp();
    for (const key of POINTS) this[key] ??= new Vector3();
    this.matrix ??= new Matrix4();
    this.arcY ??= false;
    this.arcOffset ??= 0;
  }

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    for (const key of POINTS) {
      const stored = this.data[key] as Partial<Vector3Like> | null | undefined;
      if (stored) this[key] = new Vector3(Number(stored.x) || 0, Number(stored.y) || 0, Number(stored.z) || 0);
    }
  }

  override toJSONObject(): JsonMap {
    const json = super.toJSONObject();
    for (const key of POINTS) json[key] = rounded(this[key]);
    delete json.matrix;
    return json;
  }

  protected override cloneAttributes(target: this): this {
    super.cloneAttributes(target);
    for (const key of POINTS) {
      const { x, y, z } = this[key];
      target[key] = new Vector3(x, y, z);
    }
    target.matrix.elements = [...this.matrix.elements];
    target.arcY = this.arcY;
    target.arcOffset = this.arcOffset;
    return target;
  }
}

function rounded({ x, y, z }: Vector3Like): Vector3Like {
  return { x: MathUtil.float(x, 2), y: MathUtil.float(y, 2), z: MathUtil.float(z, 2) };
}
