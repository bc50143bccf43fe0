const WINDOW = '20';

/** What the hosting page hands over, and how models are published, in the platform mode. */
export class D3YunData {
  // A new plan takes these over; sizes in mm.
  planname = '';
  customername = '';
  customertel = '';
  /** Width of the wall opening. */
  length = 2000;
  /** Thickness of the wall. */
  width = 0;
  height = 2000;

  /** A `D3InvokeType`; -999 when no other page opened the editor. */
  invokeType = -999;
  /** Category of a published model: "20" window, "21" door. */
  type_id = WINDOW;
  /** Its group: the platform chooses one. */
  readonly gc_id = '-999';
  price = '';
  unit = '';
  /** A plan of somebody else's is saved as a copy. */
  isMine = true;
  save_type = '';
  lightMaterial = true;
  modelChanged = false;

  // Where a stand-alone editor returns to, and the state of the list there.
  backurl = '';
  tabkeyw = '';
  pagcurrent = '';

  /** Measured wall openings. */
  projectInfo: object[] | null = null;
  projectType: string | null = null;

  get isWindow(): boolean {
    return this.type_id === WINDOW;
  }

  /** The model is one of the product that the user works with. */
  takeType(product: { readonly type: string } | null): void {
    this.type_id = product?.type || WINDOW;
  }
}
