import { link, num, record, text } from '@edit/framework/records/record';
import { ProfileFillData } from './ProfileFillData';
import { ProfileUtil } from './ProfileUtil';

/** Security mesh. */
export class ProfileGauzeData extends record(ProfileFillData, {
  source: text('guard_img'),
  /** Between the mesh's bars, in mm. */
  interval: num('thickness', 100),
  sectionID: text('materielid'),
  /** The profile of the mesh's bars. */
  section: link('materielid', (id) => ProfileUtil.retrieveSection(id)),
}) {
  override get thickness(): number {
    return 16;
  }
}
