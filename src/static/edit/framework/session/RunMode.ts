/** Which server the editor works for. */
export class RunMode {
  /** The store's own ERP server. */
  static readonly ERP = 'erp';
  /** The shared platform. */
  static readonly CVN = 'cvn';
}
