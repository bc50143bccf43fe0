import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import { held, record } from '@edit/framework/records/record';
import { followed } from '../parts/followed';
import { PartFillData } from './PartFillData';

/** An insect screen. */
export class PartYarnData extends record(
  followed(
    PartFillData,
    'profile',
    (id) => ProfileUtil.retrieveYarn(id),
    (yarn) => yarn.children,
  ),
  {
    /** The profile is missing or no longer in the catalog; the view then draws no texture. */
    yarnInvalid: held(false),
  },
) {}
