import {
  BackSide,
  BoxGeometry,
  Color,
  Mesh,
  MeshBasicMaterial,
  NeutralToneMapping,
  PMREMGenerator,
  Scene,
  type WebGLRenderer,
  type WebGLRenderTarget,
} from 'three';

/** In the room's own units. Brightness above 1 is a source of light. */
type Panel = readonly [size: readonly [number, number, number], at: readonly [number, number, number], light: number];

const ROOM: Panel = [[20, 12, 20], [0, 0, 0], 0.62];
const PANELS: readonly Panel[] = [
  // The ceiling is brighter than the floor, so that a bar's upper side differs from its lower one.
  [[20, 0.1, 20], [0, 5.9, 0], 1.1],
  [[20, 0.1, 20], [0, -5.9, 0], 0.32],
  // Two high windows behind the viewer's left shoulder, and a narrow one on the right for the edges.
  [[3.2, 7, 0.1], [-7.2, 1.4, 9.8], 7],
  [[3.2, 7, 0.1], [-3.2, 1.4, 9.8], 7],
  [[0.1, 7, 2.4], [9.8, 1, 3], 5],
  // The same from the other side, for whoever turns the model round.
  [[5, 6, 0.1], [4.5, 1.6, -9.8], 6],
  [[0.1, 6, 3], [-9.8, 1, -4], 3],
];

/** In pixels of one side of the room: enough for the edge of a window in a pane. */
const SIZE = 128;

/**
 * The room that metal and glass mirror. Without it they look like grey plastic, whatever lamps the scene has.
 *
 *     const daylight = new Daylight(renderer);
 *     scene.environment = daylight.texture;
 */
export class Daylight {
  private readonly target: WebGLRenderTarget;

  /** Also sets how the renderer turns light into colours: bright parts keep their hue. */
  constructor(renderer: WebGLRenderer) {
    renderer.toneMapping = NeutralToneMapping;
    const room = new Scene();
    room.background = new Color(0);
    const box = new BoxGeometry();
    for (const [size, at, light] of [ROOM, ...PANELS]) {
      const isRoom = size === ROOM[0];
      const material = new MeshBasicMaterial({
        color: new Color().setScalar(light),
        side: isRoom ? BackSide : undefined,
      });
      material.toneMapped = false;
      const panel = new Mesh(box, material);
      panel.scale.set(...size);
      panel.position.set(...at);
      room.add(panel);
    }
    const generator = new PMREMGenerator(renderer);
    this.target = generator.fromScene(room, 0.02, 0.1, 100, { size: SIZE });
    generator.dispose();
    box.dispose();
    for (const panel of room.children) (panel as Mesh<BoxGeometry, MeshBasicMaterial>).material.dispose();
  }

  get texture() {
    return this.target.texture;
  }

  dispose(): void {
    this.target.dispose();
  }
}
