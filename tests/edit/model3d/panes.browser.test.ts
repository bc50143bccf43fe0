/*
 * Paints a canvas red over blue, makes it the texture of a pane and renders that pane with a real
 * WebGL renderer. The result is copied to a second canvas, where one pixel of each half is read
 * back, so a picture that is flipped on its way fails the test.
 */
import { D3FillMesh } from '@edit/model3d/scene/D3FillMesh';
import { SurfaceKit } from '@edit/model3d/scene/SurfaceKit';
import { MeshBasicMaterial, OrthographicCamera, Scene, Vector3, WebGLRenderer } from 'three';
import { expect, test } from 'vitest';

test('the picture of a pane is the right way up', () => {
  const picture = Object.assign(document.createElement('canvas'), { width: 8, height: 8 });
  const paint = picture.getContext('2d')!;
  for (const [colour, top] of [['#f00', 0] as const, ['#00f', 4] as const]) {
    paint.fillStyle = colour;
    paint.fillRect(0, top, 8, 4);
  }
  const map = new SurfaceKit({ normal: picture } as never).createTexture(picture);
  const pane = Object.assign(new D3FillMesh(100, 10, 100), { mat: { standardMat: new MeshBasicMaterial({ map }) } });
  pane.create([0, 100, 100, 0].map((x, i) => ({ x, y: i < 2 ? 0 : 100 })));

  // From the room, where the z axis of a model points up.
  const camera = new OrthographicCamera(-50, 50, 50, -50, 1, 200);
  camera.up.set(0, 0, 1);
  // The view is 100 wide and high around (50, 50), so it spans 0 to 100 in x and z.
  camera.position.set(50, -100, 50);
  camera.lookAt(new Vector3(50, 0, 50));
  const renderer = new WebGLRenderer({ preserveDrawingBuffer: true });
  renderer.setSize(8, 8, false);
  renderer.render(new Scene().add(pane), camera);
  const seen = Object.assign(document.createElement('canvas'), { width: 8, height: 8 }).getContext('2d')!;
  seen.drawImage(renderer.domElement, 0, 0);
  // Rows 1 and 6 lie inside the two halves, clear of the seam where colours could blend.
  const colourAt = (y: number): number[] => [...seen.getImageData(4, y, 1, 1).data];
  expect([colourAt(1), colourAt(6)]).toEqual([
    [255, 0, 0, 255],
    [0, 0, 255, 255],
  ]);
  renderer.dispose();
});
