/*
 * Builds one fixed profile and one edge material that places it; both are null until init() has
 * run.
 */
import { ProfileSectionData } from '../materials/ProfileSectionData';
import { SapwoodData } from '../materials/SapwoodData';

/**
 * It links the edge material's only track to the profile. Twenty digits are more than a number
 * holds exactly, so it stays text.
 */
const PROFILE_ID = '99999999999999999999';

/** Sills have no catalog entries: every sill bar takes this profile, edge material and outline. */
export class SillConsts {
  static PROFILE_001: ProfileSectionData | null = null;
  static SAPWOOD_001: SapwoodData | null = null;

  /** A square of 100 mm. */
  static readonly DXF_001 = { polylines: [{ mun: 4, vertex: [1, 1, 101, 1, 101, 101, 1, 101] }] };

  static init(): void {
    SillConsts.PROFILE_001 = new ProfileSectionData({
      id: PROFILE_ID,
      name: '窗沿型材001',
      codenum: 'WS001',
      is_combine: 0,
      wiring_sets: [
        { wiringcode: 'XQS', wiringname: '起始线', wiringoffset: 0 },
        { wiringcode: 'XZZ', wiringname: '终止线', wiringoffset: 101 },
      ],
    });
    // Its one track mirrors the profile along x, as xs is -1.
    SillConsts.SAPWOOD_001 = new SapwoodData({
      id: '88888888888888888888',
      swname: '窗沿边材001',
      json_data: { tracksInfo: [{ color: 'A', id: PROFILE_ID, x: 0, y: 0, xs: -1, ys: 1, ro: 0 }] },
    });
  }
}
