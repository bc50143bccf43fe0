import { type Box3, CanvasTexture, Mesh, MeshBasicMaterial, type Object3D, PlaneGeometry, Vector3 } from 'three';

/** Sides of its picture, in px. */
const SIZE = 512;
const INK = 'rgb(40 48 58 / 0.75)';
/** How soft it is: close to what stands there, and farther around it. In px. */
const BLURS = [10, 44];

/** What a model keeps the light of the sky from on the floor below it: also that of opened sashes and of the sides of a bay. */
export class FloorShadow extends Mesh<PlaneGeometry, MeshBasicMaterial> {
  private readonly footprint = createPaper();
  private readonly picture = createPaper();
  /** Where everything stood when it was drawn last. */
  private places = new Float64Array();

  /** @param side of the floor, whose middle is that of the stage */
  constructor(private readonly side: number) {
    super(new PlaneGeometry(side, side).rotateX(-Math.PI / 2));
    const map = new CanvasTexture(this.picture.canvas);
    this.material = new MeshBasicMaterial({ map, transparent: true, depthWrite: false });
  }

  /** To be called before each picture; the model's matrices are up to date. */
  follow(model: Object3D): void {
    const meshes: Mesh[] = [];
    model.traverseVisible((node) => {
      const mesh = node as Mesh;
      if (mesh.isMesh && mesh.geometry.attributes.position?.count) meshes.push(mesh);
    });
    const places = new Float64Array(17 * meshes.length);
    for (const [i, { geometry, matrixWorld }] of meshes.entries())
      places.set([geometry.id, ...matrixWorld.elements], 17 * i);
    if (places.length === this.places.length && places.every((value, i) => value === this.places[i])) return;
    this.places = places;
    const { footprint, picture } = this;
    footprint.clearRect(0, 0, SIZE, SIZE);
    for (const [x1, y1, ...others] of meshes.flatMap((mesh) => this.facesOf(mesh))) {
      footprint.beginPath();
      footprint.moveTo(x1!, y1!);
      for (let i = 0; i < others.length; i += 2) footprint.lineTo(others[i]!, others[i + 1]!);
      footprint.fill();
    }
    picture.clearRect(0, 0, SIZE, SIZE);
    picture.shadowColor = INK;
    picture.shadowOffsetX = SIZE; // the footprint itself is drawn beside the picture
    for (const blur of BLURS) {
      picture.shadowBlur = blur;
      picture.drawImage(footprint.canvas, -SIZE, 0);
    }
    this.material.map!.needsUpdate = true;
  }

  /** The box around a bar or pane from above, as the corners of its faces in px. */
  private facesOf({ geometry, matrixWorld }: Mesh): number[][] {
    if (!geometry.boundingBox) geometry.computeBoundingBox();
    const { max, min } = geometry.boundingBox as Box3;
    const corners = Array.from({ length: 8 }, (_, i) => {
      const point = new Vector3(i & 1 ? max.x : min.x, i & 2 ? max.y : min.y, i & 4 ? max.z : min.z);
      point.applyMatrix4(matrixWorld);
      return [point.x, point.z].map((value) => (value / this.side + 0.5) * SIZE);
    });
    return FACES.map((face) => face.flatMap((i) => corners[i]!));
  }
}

/** By their corners, of which each bit stands for the far end of an axis. */
const FACES = [
  [0, 1, 3, 2],
  [4, 5, 7, 6],
  [0, 1, 5, 4],
  [2, 3, 7, 6],
  [0, 2, 6, 4],
  [1, 3, 7, 5],
];

function createPaper(): CanvasRenderingContext2D {
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = SIZE;
  return canvas.getContext('2d')!;
}
