import { VO } from '@edit/framework/records/VO';

/** A record that something is loaded from. */
export class CommData extends VO {
  declare url: string;
  declare key: string;

  protected override __initProp(): void {
    super.__initProp();
    this.url ??= '';
    this.key ??= '';
  }
}
