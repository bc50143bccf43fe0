/*
 * Loads pane records through the shared catalog load with the GLASSES source, by ids, by catalog
 * numbers or by page.
 */
import type { ProfileGlassData } from '@edit/catalog/materials/ProfileGlassData';
import { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { CatalogLoadCommand } from '../products/CatalogLoadCommand';
import { ALL, type ID } from '../requestIDs';
import { GLASSES, type Wanted } from './materialSources';

/** Panes. */
export class GlassListLoadDataCommand extends CatalogLoadCommand<ProfileGlassData, Wanted> {
  /** @param ids of the panes, or a plan: then those that it uses */
  constructor(
    list: ProfileGlassData[] | null = null,
    ids: Iterable<ID> | ProjectData | null = null,
    page = 1,
    pageSize = ALL,
    numbers = '',
  ) {
    // A plan is reduced to its glass ids before super runs, so the query holds ids or null, not
    // the plan itself.
    const wanted = ids instanceof ProjectData ? ProjectUtil.collectProjectGlassIDs(ids) : ids;
    super(GLASSES, { ids: wanted, page, pageSize, numbers }, list);
  }
}
