import { STORE } from '../definitions/parties';
import { type Design, type FrameDesign, MODELS, PLANS } from '../definitions/plans';
import type { DemoRecord } from '../DemoStore';
import type { DemoFiles } from '../derivation/DemoFiles';
import { type Publication, publishModel } from './publishModel';

/** Shared links name models of this type. */
const TYPE = '3';

const one = (product: string, frame: FrameDesign, colour: string): Design => ({
  product,
  frames: [frame],
  colours: [colour, colour],
});

/** Show how else sashes can move; no plan stands behind them. */
const SHOWPIECES: readonly (Publication & { readonly id: string; readonly name: string })[] = [
  {
    id: '91',
    name: '弧形推拉窗',
    design: one('1201', { width: 3000, height: 1500, opening: '四扇推拉带纱' }, '32'),
    special: { radius: 4200 },
  },
  {
    id: '92',
    name: '手摇外开窗',
    design: one('1101', { width: 900, height: 1300, opening: '左外开' }, '33'),
    special: { isCranked: true },
  },
  {
    id: '93',
    name: '双向推拉窗',
    design: one('1201', { width: 1800, height: 1400, opening: '两扇推拉带纱' }, '31'),
    special: { isShuttling: true },
    form: 'glb',
  },
];

/** Of the 3D model of a plan. */
export const publishedId = (plan: string): string => `9${plan}`;

/** The 3D models that the store has published: of its customers' plans, of the window library, and some to try. */
export function derivePublishedModels(files: DemoFiles): DemoRecord[] {
  const all: readonly (Publication & { id: string; name: string })[] = [...PLANS, ...MODELS, ...SHOWPIECES];
  return all.map(({ id, name, ...publication }) => {
    const { animation, model } = publishModel(files, id, publication);
    return {
      id: publishedId(id),
      planid: id,
      model_name: name,
      u: [STORE.parent_id, STORE.distribution_id, STORE.store_id, TYPE, publishedId(id)].join('-'),
      model,
      animation,
    };
  });
}
