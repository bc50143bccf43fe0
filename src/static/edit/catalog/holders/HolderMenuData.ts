import type { MenuData } from '../business/MenuData';

/** The top menu. Start-up fills it. */
export class HolderMenuData {
  data: MenuData[] = [];
  /** Entries of the open sub-menu. */
  subs: MenuData[] = [];
  file: MenuData | null = null;
  /** Its children are the print templates. */
  print: MenuData | null = null;
  quick: MenuData | null = null;
}
