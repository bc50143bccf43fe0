import { MODELS, PLANS } from '../definitions/plans';
import { STORE } from '../definitions/parties';
import type { DemoRecord } from '../DemoStore';
import type { DemoFiles } from '../derivation/DemoFiles';
import { publishModel } from './publishModel';

/** Shared links name models of this type. */
const TYPE = '3';

/** Of the 3D model of a plan. */
export const publishedId = (plan: string): string => `9${plan}`;

/** The 3D models that the store has published: of its customers' plans, and of the window library. */
export function derivePublishedModels(files: DemoFiles): DemoRecord[] {
  return [...PLANS, ...MODELS].map(({ design, id, name }, i) => {
    // Most are packed; viewers know a plain file too.
    const { animation, model } = publishModel(files, id, design, i % 5 === 4 ? 'glb' : 'zip');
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
