import { EventBus } from '@edit/framework/messages/EventBus';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { DWPresenter } from '@edit/framework/session/DWPresenter';
import { Network } from '@edit/framework/session/Network';
import { atMost } from '@edit/framework/utils/atMost';
import { quietMoment } from '@edit/framework/utils/quietMoment';
import { TextureLoaderPool } from '@edit/server/http/TextureLoaderPool';
import { ProjectPreValidateCommand } from '@edit/server/quotation/ProjectPreValidateCommand';

/** For pictures that are on their way, in ms. */
const PATIENCE = 5000;

/** Where browsers tell, whether the user pays for every byte. */
const savesData = (): boolean =>
  (navigator as { readonly connection?: { readonly saveData?: boolean } }).connection?.saveData === true;

/**
 * Loads what the check of a plan needs as soon as its designs are there, so that the user doesn't wait for it: some
 * fifty requests for the first plan of a series.
 */
export async function checkAhead(): Promise<void> {
  const known = new Set<string>();
  const follow = async (): Promise<void> => {
    const { data: plan } = DWConfig.instance.project;
    if (!plan || DWPresenter.instance.executing || Network.isWeak || savesData()) return;
    const designs = plan.partsOf('frame', 'stick', 'leaf', 'corner').map(({ schemeID }) => schemeID);
    if (designs.every((id) => known.has(id))) return;
    for (const id of designs) known.add(id);
    // The drawing and the catalog come first.
    await ReferLogics.instance.navigator.offered;
    await atMost(PATIENCE, TextureLoaderPool.instance.settled);
    await quietMoment();
    if (plan === DWConfig.instance.project.data) await ProjectPreValidateCommand.ahead(plan);
  };
  EventBus.on('updateBtn', () => void follow());
  await follow();
}
