import { beforeEach, describe, expect, test } from 'vitest';
import { TemplateFrameData } from '@edit/catalog/templates/TemplateFrameData';
import { AreaCode } from '@edit/codes/AreaCode';
import { EdgeCode } from '@edit/codes/EdgeCode';
import type { AreaSubData } from '@edit/document/graph/AreaSubData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import type { EdgeArcData } from '@edit/document/graph/EdgeArcData';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { Journal } from '@edit/framework/records/Journal';
import type { JsonMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { Arc2D } from '@edit/geometry/plane/Arc2D';
import { Shape2D } from '@edit/geometry/plane/Shape2D';
import { Shape2DUtil } from '@edit/geometry/plane/Shape2DUtil';
import { Vector2D } from '@edit/geometry/plane/Vector2D';
import { buildPlanFile, openPlan, planSession } from '@tests/fixtures/plans';
import { addFrame, addMullion, addRectangle, cornersOf } from './mullions';

let plan: ProjectData;
beforeEach(() => {
  planSession();
  plan = openPlan({});
});

const template = (raw: JsonMap): TemplateFrameData => new TemplateFrameData(raw);

describe('the opening of a new frame', () => {
  test.each([
    ['a rectangle', { numEdges: 4 }, [-1, -1], '-1000,1000 -1000,-1000 1000,-1000 1000,1000'],
    ['a triangle', { numEdges: 3 }, [1200, 900], '-519.615,225 0,-450 519.615,225'],
    ['a cut corner', { numEdges: 5, shape: 'ladder_bl' }, [1000, 800], '-500,0 -500,-400 500,-400 500,400 0,400'],
    ['an L', { numEdges: 6, shape: 'missing_tr' }, [1000, 800], '-500,0 -500,-400 500,-400 500,400 0,400 0,0'],
    [
      'an unknown shape of 5 sides',
      { numEdges: 5, shape: 'x' },
      [2, 2],
      '-0.588,0.809 -0.951,-0.309 0,-1 0.951,-0.309 0.588,0.809',
    ],
  ])('%s', (_name, raw, [width, height], corners) => {
    const area = AreaUtil.createData(template(raw), null, width, height)!;
    const texts = cornersOf(area).map((place) => place.map((value) => Number(value.toFixed(3)) + 0).join());
    expect(texts.join(' ')).toBe(corners);
    expect(area.edges.map(({ code, index }) => [code, index])).toEqual(corners.split(' ').map((_, i) => [0, i]));
    expect(Shape2DUtil.clockwise(area.shape)).toBe(true);
    expect([area.code, area.main, plan.areas.length]).toEqual([AreaCode.TOP, false, 0]);
  });

  test('round ones are arcs about the centre', () => {
    const disc = AreaUtil.createData(template({ shape: 'circular' }), { x: 100, y: 100 }, 1000)!;
    expect(disc.edges.map((edge) => (edge as EdgeArcData).arcHeight)).toEqual([500, 500]);
    expect(disc.bounds).toMatchObject({ x: -400, y: -400, width: 1000, height: 1000 });
    const half = AreaUtil.createData(template({ shape: 'arc' }), null, 1000)!;
    expect(half.edges.map(({ code }) => code)).toEqual([EdgeCode.ARC, EdgeCode.LINE]);
    expect(half.bounds).toMatchObject({ y: -500, height: 500 });
  });

  test('sides that the catalog arches rise by an eighth', () => {
    const frame = template({ numEdges: 4 });
    frame.positions = [{}, {}, { enableArc: true, edgeCode: EdgeCode.ARC }] as never;
    const [, , arc, straight] = AreaUtil.createData(frame, null, 800, 400)!.edges;
    expect([(arc as EdgeArcData).arcHeight, straight!.code]).toEqual([50, EdgeCode.LINE]);
  });

  test('a drawn outline keeps the bulge of its arcs, inward ones too', () => {
    const hollow = new Arc2D({ x: 0, y: 0 }, { x: 800, y: 0 }, { x: 400, y: -300 }, true);
    const outline = new Shape2D([
      new Vector2D(0, 600, 0, 0),
      hollow,
      new Vector2D(800, 0, 800, 600),
      new Vector2D(800, 600, 0, 600),
    ]);
    const area = addFrame({ shape: 'free', numEdges: 4 }, outline);
    const arc = area.edges[1] as EdgeArcData;
    expect(arc.arcHeight).toBeCloseTo(-200);
    EdgeUtil.updateArcsCenter();
    expect(arc.assist.y).toBeCloseTo(200);
    expect(Shape2DUtil.acreage(area.shape)).toBeCloseTo(Shape2DUtil.acreage(outline), 0);
  });

  test('none without a template', () => expect(AreaUtil.createData(null)).toBeNull());
});

test('notched rectangles', () => {
  const corners = AreaUtil.gapAngle(400, 400, 0, 0, 'tl|br|tl').vertexes.map(({ x, y }) => `${x},${y}`);
  expect(corners.join(' ')).toBe('-200,200 -200,-100 -100,-100 -100,-200 200,-200 200,100 100,100 100,200');
  expect([AreaUtil.gaprect(1, 1, 0, 0, null, 'x'), AreaUtil.createPolygon(1, 1)]).toEqual([null, null]);
});

describe('lookups', () => {
  test('by place: corners within 3 mm, then edges of the area and below it', () => {
    const top = addRectangle(1000, 1000);
    const { edge } = addMullion(top, [400, 1000], [400, 0]);
    const corner = top.vertexes[1]!;
    expect(AreaUtil.findVertex({ x: 2.9, y: 0 }, edge, [top])).toBe(corner);
    expect(AreaUtil.findVertex({ x: 3, y: 0 }, edge, [top])).toBeNull();
    expect(AreaUtil.findEdgeByPoint(top, { x: 0, y: 0 })).toBe(corner);
    expect(AreaUtil.findEdgeByPoint(top, { x: 400, y: 500 })).toBe(edge);
    expect(AreaUtil.findElementByPoint(top.children![0]!, { x: 0, y: 500 }, true)).toBe(top.edges[0]);
    expect(AreaUtil.findEdgeByPoint(top, { x: 500, y: 500 })).toBeNull();
    expect(AreaUtil.retrieveAreasByVertex(edge.p1!)).toHaveLength(2);
  });

  test('areas on both sides of a polyline mullion', () => {
    const top = addRectangle(1000, 1000);
    const { edge } = addMullion(top, [400, 1000], [500, 500], [400, 0]);
    const [left, right] = top.children as [AreaSubData, AreaSubData];
    const sides: [AreaSubData[], AreaSubData[]] = [[], []];
    AreaUtil.getEdgeSideArea2(edge, ...sides);
    expect(sides).toEqual([
      [right, right],
      [left, left],
    ]);
    expect(AreaUtil.findSideAreasByStickEdge(edge)).toHaveLength(4);
    expect([AreaUtil.isChild(left, top), AreaUtil.isChild(top, left), AreaUtil.isChild(top, top)]).toEqual([
      true,
      false,
      false,
    ]);
    const segment = edge.children!.getItemAt(0)!;
    expect([AreaUtil.containsEdge(top, edge), AreaUtil.containsEdge(top, left.edges[0]!)]).toEqual([true, false]);
    expect(AreaUtil.containsEdge(top, left.edges[0]!, true)).toBe(true);
    expect(AreaUtil.retrieveAllEdges(top)).toHaveLength(4 + 1 + 2 + 10);
    expect(AreaUtil.retrieveAllEdges(top)).toContain(segment);
  });

  test('the outermost edges of a side', () => {
    const outline = new Shape2D([
      new Vector2D(0, 900, 0, 400),
      new Vector2D(0, 400, 0, 0),
      new Arc2D({ x: 0, y: 0 }, { x: 600, y: 0 }, { x: 300, y: 0 }, false),
      new Vector2D(600, 0, 600, 900),
      new Vector2D(600, 900, 0, 900),
    ]);
    const area = addFrame({ numEdges: 5 }, outline);
    expect(AreaUtil.findSideEdge(area, 0)).toEqual(area.edges.slice(0, 2));
    expect(AreaUtil.findSideEdge(area, 1)).toBeNull();
    expect(AreaUtil.findSideEdge(area, 3)).toEqual([area.edges[4]]);
  });

  test('openings for a fixed light', () => {
    const window = openPlan(buildPlanFile(1));
    expect(AreaUtil.retrieveAreasEmpty()).toEqual([]);
    for (const part of window.parts.toArray().filter(({ code }) => code !== 'frame')) window.parts.delete(part.id);
    expect(AreaUtil.retrieveAreasEmpty().map(({ id }) => id)).toEqual(['w0-l', 'w0-r']);
    DWConfig.instance.product.data = { id: 'other' } as never;
    expect(AreaUtil.retrieveAreasEmpty()).toEqual([]);
  });
});

test('the area for mullions inside a sash copies the sash’s and comes and goes with it', () => {
  const window = openPlan(buildPlanFile(1));
  const fan = window.parts.get('w0-r-fan') as PartFanData;
  const before = JSON.stringify(window.toJSONObject());
  const journal = Journal.record(() => {
    const area = AreaUtil.createStickFanArea(fan);
    expect(area.vertexes).toEqual(fan.area!.vertexes);
    expect(area.edges.map(({ parent }) => parent)).toEqual(fan.area!.edges);
    expect(area.edges.some(({ id }) => window.edges.get(id))).toBe(false);
    Object.assign(area, { fan, parent: fan.area });
    fan.areaStickFan = area;
    AreaUtil.registAreaStickFan(fan);
    expect([window.areas.get(area.id), fan.area!.children]).toEqual([area, [area]]);
    AreaUtil.removeAreaStickFan(fan);
    expect([window.areas.get(area.id), window.vertexes.length]).toEqual([undefined, 6]);
  });
  journal.undo();
  expect(JSON.stringify(window.toJSONObject())).toBe(before);
});
