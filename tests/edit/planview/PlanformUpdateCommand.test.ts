/*
 * Draws plans onto a stage with `PlanformUpdateCommand` and checks what can be seen from above:
 * sizes, names, tracks, open sashes, rulers and the room label. Most tests design a plan, change
 * its parts directly where the design can't express the case, call `texts()` to draw, and then
 * read the texts or the figures of the stage. Each test gets a new project, but the stage is
 * shared, so a test has to draw before it reads anything from it.
 */
import { beforeEach, expect, test } from 'vitest';
import { FanOpenMode } from '@edit/codes/FanOpenMode';
import { PartCode } from '@edit/codes/PartCode';
import { ElevationArcChangeCommand } from '@edit/edits/frames/ElevationArcChangeCommand';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { DWPresenter } from '@edit/framework/session/DWPresenter';
import { ArcMathUtil } from '@edit/geometry/ArcMathUtil';
import { Point } from '@edit/geometry/plane/Point';
import { Polygon2D } from '@edit/geometry/plane/Polygon2D';
import { Polygon2DUtil } from '@edit/geometry/plane/Polygon2DUtil';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { boundsOf, boxCorners, cornersOf, isLettering } from '@edit/planview/Figure';
import { PlanformFrameView } from '@edit/planview/PlanformFrameView';
import { PlanformRulerOffsetCommand } from '@edit/planview/PlanformRulerOffsetCommand';
import { PlanformStage } from '@edit/planview/PlanformStage';
import { PlanformUpdateCommand } from '@edit/planview/PlanformUpdateCommand';
import { ProjectCreateCommand } from '@edit/workflow/ProjectCreateCommand';
import { designPlan } from '@tests/fixtures/designPlan';
import { expectRoundTrip } from '@tests/fixtures/edits';
import { startEditor } from '@tests/fixtures/startEditor';

const [HINGED, SLIDING] = ['1101', '1201'];
const stage = new PlanformStage();

beforeEach(() => {
  startEditor();
  DWPresenter.instance.execute(new ProjectCreateCommand({ number: 'CV1' }));
});

const plan = () => DWConfig.instance.project.data!;
const frame = (width: number, opening = '固定亮') => ({ width, height: 1500, opening });

/** Draws the plan, and answers the texts that can be read. */
function texts(hostIDs?: readonly string[]): string[] {
  // Without `hostIDs` the whole plan is drawn. The texts keep the order of the figures on the
  // stage, and several expectations below depend on that order.
  new PlanformUpdateCommand(stage, hostIDs).execute();
  return stage.allView
    .flatten()
    .filter(isLettering)
    .map(({ text }) => text);
}

const views = () => stage.container.children.filter((view) => view instanceof PlanformFrameView);

test.each<[string, string | undefined, number[], string[]]>([
  ['a lone frame', undefined, [900], ['900']],
  ['frames in line', undefined, [900, 1200], ['900', '2100', '1200']],
  // A post has faces of 80 mm, one for each of its neighbours.
  ['a bay', '90°转角', [600, 1800, 700], ['600', '680', '1800', '1960', '700', '780']],
])('sizes of %s', (_case, post, widths, sizes) => {
  // Frames in line share one total, 900 + 1200 = 2100, written after the first size. In a bay each
  // frame has a total of its own that includes its posts: 600 + 80 = 680, and 1800 + 2 × 80 = 1960
  // between two posts.
  designPlan({ product: HINGED, post, frames: widths.map((width) => frame(width)) });
  expect(texts()).toEqual(sizes);
});

test('a bent frame is measured across its chord, alone and in its run', () => {
  designPlan({ product: HINGED, frames: [frame(1800), frame(900)] });
  const [bent] = plan().frames;
  // The arc is as long as its radius. Its chord also replaces the width in the total of the run:
  // 1725.9 + 900 = 2625.9.
  new ElevationArcChangeCommand(bent!, null, ArcMathUtil.calcArc3(1800, 1800)).execute();
  // One radian: 2 x 1800 x sin(0.5)
  expect(texts()).toEqual(['1725.9', '2625.9', '900']);
});

test('a straight post counts in the run that it stands in', () => {
  designPlan({ product: HINGED, post: '90°转角', frames: [frame(900), frame(1200)] });
  const [post] = plan().corners;
  // At 180° the post no longer separates two runs, so its length joins the total: 900 + 50 + 1200
  // = 2150.
  Object.assign(post!, { angle: 180, length: 50 });
  expect(texts()).toEqual(['900', '2150', '1200']);
});

// Below 180° a post turns the next frame into the room, above it outward. The pairs cover both
// directions and their mixtures.
test.each([
  [90, 90],
  [225, 225],
  [270, 270],
  [90, 270],
  [270, 90],
  [135, 225],
  [225, 135],
])('sizes cross no frame when posts turn by %d° and %d°', (...angles) => {
  designPlan({ product: HINGED, post: '90°转角', frames: [600, 1800, 700].map((width) => frame(width, '左内开')) });
  plan().corners.forEach((post, i) => (post.angle = angles[i]!));
  texts();
  const strips = views().map(({ strip }) => new Polygon2D(strip));
  for (const ruler of stage.rulers.children) {
    // Its line, without the end that stands on the frame's face.
    const { height, left, top, width } = ruler.bounds!;
    // The ruler's bounds are in its own coordinates; its matrix takes the corners to where the
    // strips can be compared with them.
    const line = boxCorners(new Rectangle(left + 1, top, width - 2, height - 1)).map((at) => ruler.matrix.apply(at));
    expect(strips.filter((strip) => Polygon2DUtil.nexus(new Polygon2D(line), strip))).toEqual([]);
  }
});

test('a picture for one frame shows that frame alone, without the run it stands in', () => {
  designPlan({ product: HINGED, post: '90°转角', frames: [frame(600), frame(1800)] });
  // Measured with its post, the frame would also have the size 1800 + 80 = 1880.
  expect(texts([plan().frames[1]!.id])).toEqual(['1800']);
  expect(stage.container.children).toHaveLength(1);
});

test('sliding sashes stand in their tracks, hinged ones are open toward their side', () => {
  designPlan({ product: SLIDING, frames: [frame(2000, '两扇推拉带纱')] });
  texts();
  // Each track is 50 deep, and their middles lie 160 apart. The set leaves open which sash stands
  // in which track.
  const tracks = views()[0]!.fans.map(({ shapes }) => boundsOf(shapes)!);
  expect(new Set(tracks.map(({ bottom, top }) => `${top},${bottom}`))).toEqual(
    new Set(['-125,-75', '35,85', '-285,-235']),
  );

  DWPresenter.instance.execute(new ProjectCreateCommand({ number: 'CV2' }));
  designPlan({ product: HINGED, frames: [frame(1100, '左内开')] });
  texts();
  const [fan] = views()[0]!.fans;
  // The sash hangs 50 in from the left side and is turned as a whole. Its shapes stay in its own
  // coordinates, so their bounds still begin at 0.
  const [sash] = fan!.children;
  expect(sash).toMatchObject({ x: 50, y: -100 });
  expect((sash!.rotation * 180) / Math.PI).toBeCloseTo(20, 6);
  expect(boundsOf(sash!.shapes)).toMatchObject({ left: 0, width: 980 });
});

// Of a sash between 1000 and 2000 mm: where it hangs, and by how many degrees it is turned; then how far its symbol reaches.
test.each<[string, number, [x: number, y: number, turn: number] | null, [top: number, bottom: number] | null]>([
  ['right, out', FanOpenMode.OPEN_RIGHT_OUT, [1950, -100, 20], null],
  ['hung, in', FanOpenMode.OPEN_UP_IN, null, [-60, 390]],
  ['tilting, out', FanOpenMode.OPEN_DOWN_OUT, null, [-590, -140]],
  ['right or hung, in', FanOpenMode.OPEN_RIGHT_UP_IN, [1950, -100, -20], [-60, 390]],
  ['pushed out', FanOpenMode.OPEN_PUSH_DOWN_OUT, [1050, -445, 0], [-365, -220]],
  // Panels fold against the right side of their opening, and the stack takes a tenth less room.
  ['folding left, in', FanOpenMode.FOLDING_LEFT_IN, [1100, -100, 30], null],
])('a sash that opens %s', (_way, mode, open, symbol) => {
  // The sash fills the right half. A hinge 50 in from its right side is therefore at 1950, and one
  // at its left side at 1050.
  const opening = { axis: 'x', parts: [[1000, '固定亮'], [1000, '左内开']] } as const; // prettier-ignore
  designPlan({ product: HINGED, frames: [{ width: 2000, height: 1500, opening }] });
  const [sash] = plan()
    .partsOf(PartCode.FAN)
    .filter(({ planformMode }) => planformMode);
  // Defining both properties on the sash itself overrides whatever it had, so one design serves
  // all the modes.
  for (const key of ['planformMode', 'openMode']) Object.defineProperty(sash, key, { value: mode });
  texts();
  const [view] = views()[0]!.fans;
  // The leaf is the first child that begins with a filled closed shape. Sashes that are only hung
  // or tilted have none, and their place becomes null.
  const leaf = view!.children.find(({ shapes }) => shapes.length && 'closed' in shapes[0]! && shapes[0].fill !== 0);
  // Only x is converted to the frame's coordinates, which gives 1950 rather than a distance within
  // the sash; y stays relative to the leaf's parent.
  const place = leaf && [view!.locate(leaf, views()[0]!).x, leaf.y, (leaf.rotation * 180) / Math.PI];
  expect(place?.map((value) => Math.round(value) + 0) ?? null).toEqual(open);
  const bounds = boundsOf(view!.shapes);
  expect(bounds && [bounds.top, bounds.bottom].map(Math.round)).toEqual(symbol);
});

test('names keep clear of each other, and what the user has typed stays', () => {
  designPlan({ product: HINGED, frames: [frame(700, '左内开')] });
  expect(texts()).toEqual(['700', '平开执手', '左内开']);
  const [handle] = plan().metalTexts.toArray();
  // `edited` marks the label as the user's own, and the next drawing must not replace it.
  Object.assign(handle!, { label: '黑色执手', edited: true });
  expect(texts()).toContain('黑色执手');
});

test('names of narrow sashes stand apart, and no line runs through a text', () => {
  const opening = { axis: 'x', parts: [0, 1, 2].map(() => [560, '左内开带纱'] as const) } as const;
  designPlan({ product: HINGED, frames: [{ width: 1680, height: 1500, opening }] });
  texts();
  for (const name of plan().planformLeafTexts.toArray())
    Object.assign(name, { moved: true, offsetX: 700, offsetY: 900 });
  // Draws again, so that the checks below see the names at their moved places.
  texts();
  const written = [stage.rulers, stage.texts].flatMap((layer) => layer.flatten().filter(isLettering));
  const boxes = written.map((text) => new Polygon2D(cornersOf(text, 0.2)));
  // Comparing each box with the later ones only tests every pair once and no box with itself.
  const clashes = boxes.filter((box, i) => boxes.slice(i + 1).some((other) => Polygon2DUtil.nexus(box, other)));
  expect([written.length > 6, clashes.length]).toEqual([true, 0]);
  const lines = stage.lines.flatten().flatMap((shape) => ('points' in shape ? [shape.points] : []));
  // Each line is sampled from a tenth to nine tenths of its length, so an end that merely touches
  // a text doesn't count.
  const through = lines.filter(([a, b]) =>
    [0.1, 0.3, 0.5, 0.7, 0.9].some((share) =>
      boxes.some((box) => Polygon2DUtil.nexusPoint(box, Point.interpolate(a!, b!, share)) > 0),
    ),
  );
  // The minimum count keeps the check from passing on an empty drawing.
  expect([lines.length > 1, through]).toEqual([true, []]);
});

test('a window that is seen from outside is mirrored, and the sides change places', () => {
  designPlan({ product: HINGED, frames: [frame(700)] });
  const { product } = plan().mainFrame!;
  const { labelRoomIn } = stage;
  const shown = (angle: number) => {
    // This `angle` chooses the side to look from, 1 for inside and 2 for outside; it is not in
    // degrees.
    product!.angle = angle;
    texts();
    labelRoomIn.update();
    return [stage.allView.scaleY, labelRoomIn.flatten().map((shape) => isLettering(shape) && shape.text)];
  };
  expect(shown(1)).toEqual([1, ['室内']]);
  expect(shown(2)).toEqual([-1, ['室外']]);
});

test('a ruler is moved out and back', () => {
  designPlan({ product: HINGED, frames: [frame(700)] });
  texts();
  const [ruler] = plan().planformRulers.toArray();
  // Negative y leads away from the room, so -300 pushes the ruler farther out.
  expectRoundTrip(new PlanformRulerOffsetCommand(ruler!, -300));
  texts();
  expect(stage.rulers.children[0]!.y).toBe(-500);
});

test('without a main frame there is nothing to see', () => {
  designPlan({ product: HINGED, frames: [frame(700)] });
  texts();
  // The new project has no frames. Something was drawn before it, so the test shows that the old
  // figures are removed.
  DWPresenter.instance.execute(new ProjectCreateCommand({ number: 'CV2' }));
  expect(texts()).toEqual([]);
  expect(stage.content.bounds).toBeNull();
});
