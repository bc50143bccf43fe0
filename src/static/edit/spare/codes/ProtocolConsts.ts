/*
 * Lists protocol names in lower case, without the `://` that follows them in an address.
 */
import { Consts } from '@edit/framework/core/Consts';

/** Transfer protocols. */
export abstract class ProtocolConsts extends Consts {
  static readonly FTP = 'ftp';
  static readonly HTTP = 'http';
  static readonly RTMP = 'rtmp';
}
