import { ProfileFillData } from './ProfileFillData';

/** Insect screen. */
export class ProfileYarnData extends ProfileFillData {}
