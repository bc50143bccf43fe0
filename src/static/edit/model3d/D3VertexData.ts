import { assign } from '@edit/framework/records/assign';
import { Vector4, type Vector3Like } from '@edit/geometry/space/Vector3';

/** A corner of a face while it is cut. */
export class D3VertexData implements Vector3Like {
  nx = 0;
  ny = 0;
  nz = 0;
  tx = 0;
  ty = 0;
  tz = 0;
  /** Signed distance to the last cutting plane; what isn't below 0 stays. */
  side = 1;
  private readonly place = new Vector4();
  private readonly texture = new Vector4();

  constructor(
    public x = 0,
    public y = 0,
    public z = 0,
    public u = 0,
    public v = 0,
  ) {}

  setValue(x: number, y: number, z: number, u: number, v: number): void {
    this.x = x;
    this.y = y;
    this.z = z;
    this.u = u;
    this.v = v;
  }

  /** Everything but `side`. */
  copy({ x, y, z, u, v, nx, ny, nz, tx, ty, tz }: D3VertexData): void {
    assign(this as D3VertexData, { x, y, z, u, v, nx, ny, nz, tx, ty, tz });
  }

  /** One vector, filled anew each time: copy it to keep it. */
  get pos(): Vector4 {
    return assign(this.place, { x: this.x, y: this.y, z: this.z });
  }

  /** As `pos`. */
  get uv(): Vector4 {
    return assign(this.texture, { x: this.u, y: this.v, z: 0 });
  }
}
