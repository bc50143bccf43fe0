/*
 * Pairs the editable texts of an accessory with a count and an index, and reads the name and id
 * back from the raw record.
 */
import { record, text } from '@edit/framework/records/record';
import { type JsonMap, parseMap, VO } from '@edit/framework/records/VO';

/** An accessory as a chooser lists it. */
export class AccessorySelectorData extends record(VO, {
  materiel_img: text('materiel_img'),
  codenum: text('codenum'),
  name: text('name'),
}) {
  declare num: number;
  declare indexId: number;

  protected override __initProp(): void {
    super.__initProp();
    // `??=` replaces only null or undefined, so a count of 0 that is already there stays 0.
    this.num ??= 1;
    this.indexId ??= 0;
  }

  /** As loaded, whatever was edited since. */
  get materiel_name(): unknown {
    return this.loaded.name;
  }

  get materiel_id(): unknown {
    return this.loaded.id;
  }

  private get loaded(): JsonMap {
    // An empty map stands in when the raw record yields none, so the getters above give undefined
    // instead of failing.
    return parseMap(this.raw) ?? {};
  }
}
