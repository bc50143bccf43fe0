import { Matrix4 } from '@edit/geometry/space/Matrix4';
import type { BufferGeometry } from 'three';
import type { D3ExportGeometry } from '../export/D3ExportGeometry';
import { BarUtil } from '../geometry/BarUtil';
import type { D3SectionData } from '../geometry/D3SectionData';
import type { Cuts } from '../geometry/SweepUtil';
import type { SectionQuality } from '../SectionRequest';
import { D3Mesh } from './D3Mesh';

/** Size of the texture of bars without a colour, in mm. */
const PLAIN = { width: 128, height: 1024 };

/** A bar: its cross-section swept along it. It is empty until the drawing of its profile has come. */
export abstract class D3ProfileMesh extends D3Mesh {
  lapA = '';
  lapB = '';
  number = '';
  /** Its place in the part, such as "K_0". */
  pos = '';
  /** The face whose colour it shows, "a" to "d". */
  color = '';
  sectionID = '';
  /** Where the bar stands, from the layout. */
  localMatrix = new Matrix4();
  /** Places the cross-section in the plane of the bar's end. */
  sectionMatrix = new Matrix4();
  /** The cross-section is mirrored. */
  sectionReverse = false;
  isCreated = false;
  sectionQuality: SectionQuality = 'high';
  geomHigh: BufferGeometry | null = null;
  geomLow: BufferGeometry | null = null;

  constructor(readonly planes: Cuts) {
    super();
  }

  protected abstract sweep(outlines: readonly (readonly number[])[]): D3ExportGeometry;

  create(section: D3SectionData, quality: SectionQuality, withHoles = false): void {
    const lists = this.sweep(BarUtil.outlinesOf(section, this.sectionReverse, withHoles));
    const { width, height } = this.mat ?? PLAIN;
    this.show(lists, width, height);
    this.sectionQuality = quality;
    if (quality === 'high') this.geomHigh = this.geometry;
    else this.geomLow = this.geometry;
    this.measure(section);
    this.isCreated = true;
  }

  protected measure({ length, width }: D3SectionData): void {
    this.length = length;
    this.width = width;
  }

  /** Shows the triangles of the other quality, when there are any. */
  switchTo(quality: SectionQuality): boolean {
    const geometry = quality === 'high' ? this.geomHigh : this.geomLow;
    if (!geometry) return false;
    this.geometry = geometry;
    this.sectionQuality = quality;
    return true;
  }

  override free(): void {
    super.free();
    this.geomHigh?.dispose();
    this.geomLow?.dispose();
  }
}
