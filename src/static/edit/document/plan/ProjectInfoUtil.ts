import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { assign } from '@edit/framework/records/assign';
import { DWConfig } from '@edit/framework/session/DWConfig';
import type { ProjectData } from './ProjectData';

/** Remembers of a plan what the next one starts with. */
export class ProjectInfoUtil extends NoInstance {
  /** The customer's data, and the colours of the main frame and of the last corner post. */
  static retrieveinfo(plan: ProjectData): void {
    const { scData, inherit } = DWConfig.instance;
    assign(scData.info, {
      customername: plan.user,
      customertel: plan.tel,
      customerID: plan.customerID,
      provinceID: plan.provinceID,
      cityID: plan.cityID,
      areaID: plan.areaID,
      communityID: plan.communityID,
      communityName: plan.communityName,
      houseNumber: plan.houseNumber,
      elementNumber: plan.elementNumber,
      roomNumber: plan.roomNumber,
      projectAddress: plan.project_address,
      recRemark: inherit ? plan.recRemark : '',
      serviceStore: plan.service_store,
      serviceId: plan.service_id,
      freight_name: plan.freight_name,
    });
    const { color } = scData;
    for (const part of plan.modules)
      if (isPart(part, PartCode.CORNER)) [color.cornerA, color.cornerB] = [part.colors.a, part.colors.b];
      else if (part.main) {
        color.frameA = part.colors.a;
        // A frame with a single colour doesn't tell how the house looks from outside.
        if (part.multiColor) color.frameB = part.colors.b;
      }
  }
}
