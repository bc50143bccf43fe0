/*
 * Loads the demo store once into a shared configuration and checks that the catalog built from it
 * is complete and consistent. The tests compare holder sizes with the store, look templates up
 * again from their own fields, and follow the joints between bars. Because they share one catalog,
 * a test that removes a record has to put it back.
 */
import { beforeAll, describe, expect, test } from 'vitest';
import { SapwoodData } from '@edit/catalog/materials/SapwoodData';
import type { SchemePartData } from '@edit/catalog/schemes/SchemePartData';
import { SchemeUtil } from '@edit/catalog/schemes/SchemeUtil';
import type { TemplateSectionData } from '@edit/catalog/templates/bars/TemplateSectionData';
import type { TemplateFanData } from '@edit/catalog/templates/TemplateFanData';
import type { TemplatePartData } from '@edit/catalog/templates/TemplatePartData';
import { TemplateUtil } from '@edit/catalog/templates/TemplateUtil';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import type { DemoStore } from '../../../backend/demo/DemoStore';
import { catalogConfig } from './catalogConfig';

let demo: DemoStore;

// The empty holders must exist before the demo records are loaded, since those records end up in
// the holders of the current instance.
beforeAll(() => {
  catalogConfig();
  demo = loadDemoCatalog();
});

/** The bars, fills and hardware that a component can be told apart by. */
type Placed = TemplatePartData & { position?: string; track?: string | number; split?: string | number };

test('every record of the demo store enters its holder', () => {
  const { bom, brand, material, order, product, profile, sapwood, scheme } = DWConfig.instance;
  const held = [
    [brand.list, demo.brands],
    [bom.list, demo.series],
    [product.list, demo.products],
    [scheme.frames, demo.frames],
    [scheme.sticks, demo.mullions],
    [scheme.leafs, demo.leaves],
    [scheme.transfers, demo.transfers],
    [scheme.corners, demo.corners],
    [scheme.glasses, demo.glassSchemes],
    [profile.sections, demo.sections],
    [profile.metals, demo.hardware],
    [profile.packs, demo.packs],
    [profile.technics, demo.technics],
    [material.list, demo.colours],
    [sapwood.list, demo.edgeMaterials],
    [sapwood.cornerList, demo.cornerMaterials],
    [order.foptions, demo.orderOptions],
    [order.coptions, demo.cornerOptions],
  ] as const;
  for (const [holder, records] of held) {
    // An empty list in the store would make the size comparison pass without proving anything, so
    // it is ruled out first.
    expect(records.length).toBeGreaterThan(0);
    expect(holder.length).toBe(records.length);
  }
  // The placeholder fills stand beside the catalog's own.
  expect(profile.glasses.length).toBe(demo.glasses.length + 1);
  expect(profile.yarns.length).toBe(demo.screens.length + 1);
  expect(profile.gauzes.length).toBe(demo.meshes.length + 1);
});

describe('every template is found again', () => {
  const schemes = (): SchemePartData[] => {
    const { bomCorners, frames, leafs, sticks, transfers } = DWConfig.instance.scheme;
    // Flattened when a test calls it and not while the tests are being collected, because
    // beforeAll has not filled the holders by then.
    return [frames, sticks, leafs, bomCorners, transfers].flatMap((map): readonly SchemePartData[] => map.toArray());
  };

  test('by what its part stores', () => {
    let count = 0;
    for (const scheme of schemes())
      for (const template of scheme.templates as Placed[]) {
        // A template that lacks one of these fields is looked up with track 1, an empty position
        // and split 1.
        const { code, number, track = 1, position = '', split = 1 } = template;
        const found = TemplateUtil.retrieveData(scheme, code, number, track, position, split) as Placed;
        // A transfer frame has the same templates for each leaf that uses it; all of them answer with the first.
        if (scheme.type === 'transfer') expect([found.code, found.position]).toEqual([code, template.position]);
        else expect(found, `${scheme} ${code} ${number} ${position}`).toBe(template);
        count++;
      }
    // Guards against loops that run over empty collections and pass without a single check.
    expect(count).toBeGreaterThan(300);
  });

  test('through the scheme that the part names', () => {
    for (const scheme of schemes())
      for (const template of scheme.templates) {
        // The way back from template to scheme needs both the id and the type, and has to end at
        // the very same scheme object, not at an equal one.
        expect(SchemeUtil.retrieveData(template.schemeID, template.schemeType)).toBe(scheme);
        expect(template.brand?.id).toBe('10');
      }
  });

  test('sashes by their id, whatever their place', () => {
    for (const leaf of DWConfig.instance.scheme.leafs.toArray())
      for (const fan of leaf.templates.filter(({ code }) => code === 'fan') as TemplateFanData[])
        expect(TemplateUtil.retrieveFan(leaf, fan.id)).toBe(fan);
  });
});

test('the joints of every bar name a bar of their own kind of host', () => {
  for (const { templates } of DWConfig.instance.scheme.frames.toArray()) {
    const bars = templates.filter(({ code }) => code.startsWith('section_')) as TemplateSectionData[];
    // Both ends of a bar name a neighbour by number, and that number must belong to a bar of the
    // same frame scheme. A joint pointing to a bar elsewhere would fail here.
    for (const { lapA, lapB } of bars)
      for (const { number } of [lapA, lapB]) expect(bars.some((bar) => bar.number === number)).toBe(true);
  }
});

test('an edge material keeps its profiles only once all of them are there', () => {
  const { sections } = DWConfig.instance.profile;
  const sapwood = new SapwoodData({ mid_arr: ['121', '900', '101'] });
  const frame = sections.get('101')!;
  // With 101 missing, the list holds just the two profiles that can be found. If this partial list
  // were kept, the next reading would still lack 101.
  sections.delete('101');
  expect(sapwood.profiles.map(({ id }) => id)).toEqual(['121', '900']);
  // Putting the record back completes the list and also restores the shared catalog. The result
  // now starts with 101, although mid_arr names it last.
  sections.set('101', frame);
  expect(sapwood.profiles.map(({ id }) => id)).toEqual(['101', '121', '900']);
  // Once complete, the list is built no more: two readings give the same array.
  expect(sapwood.profiles).toBe(sapwood.profiles);
});
