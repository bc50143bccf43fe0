/*
 * Puts four fixed rails into the config without a request. Each goes into both the rails list and
 * the scheme.rails map under its id, so a second run would push them onto the list again.
 */
import { SchemeRailData } from '@edit/catalog/schemes/SchemeRailData';
import { Images } from '@edit/codes/Images';
import { RailShape } from '@edit/codes/RailShape';
import { DWCommand } from '@edit/framework/commands/DWCommand';

/**
 * numRails counts the dividing rails, not the resulting fields: with EQUAL, 1 rail makes two
 * fields and 2 rails make three.
 */
const RAILS = [
  { id: 'R0001', label: '二等分', shape: RailShape.EQUAL, numRails: 1, image: Images.NAV_STICK_EQUAL_1 },
  { id: 'R0002', label: '三等分', shape: RailShape.EQUAL, numRails: 2, image: Images.NAV_STICK_EQUAL_2 },
  { id: 'R0003', label: '底部1/4分', shape: RailShape.BOTTOM, numRails: 1, image: Images.NAV_STICK_EQUAL_3 },
  { id: 'R0004', label: '中部1/4分', shape: RailShape.MIDDLE, numRails: 2, image: Images.NAV_STICK_EQUAL_4 },
];

/** The built-in ways to divide the fill of a sash. */
export class RailListCreateDataCommand extends DWCommand {
  constructor() {
    super({ revokable: false });
  }

  override processExecute(): void {
    const { rails, scheme } = this.config;
    for (const { image, ...raw } of RAILS) {
      const rail = new SchemeRailData(raw);
      rail.image = image;
      rails.push(rail);
      scheme.rails.set(rail.id, rail);
    }
  }
}
