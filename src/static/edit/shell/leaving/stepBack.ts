import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { ReferViews } from '@edit/framework/registries/ReferViews';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { closeModal } from '@edit/kit/useModal';
import { endEntries } from './endEntries';

/**
 * Closes the topmost thing over the drawing, for back keys, also those of browsers.
 * @returns false when there is none
 */
export function stepBack(): boolean {
  if (closeModal() || endEntries()) return true;
  if (DWConfig.instance?.editMode !== 'preview') return ReferLogics.instance?.keyboard.back() ?? false;
  ReferViews.instance.desinger3D?.leave();
  return true;
}
