/** An entry of the top menu or of a menu below it. */
export class MenuData {
  /** Sub-menu; none for an entry that acts itself. */
  children: MenuData[] | null;
  /** Address that the pages of a print template start with. */
  domin = '';

  /**
   * @param callback names one of the operations that the menu controller offers to menus
   * @param floatWidth of the sub-menu, in pixels
   */
  constructor(
    public label = '',
    public icon: string | null = null,
    public callback = '',
    public floatWidth = 90,
    public enabled = true,
    public callbackArgs: unknown = null,
    ...children: MenuData[]
  ) {
    this.children = children.length ? children : null;
  }

  get hasChild(): boolean {
    return Boolean(this.children?.length);
  }
}
