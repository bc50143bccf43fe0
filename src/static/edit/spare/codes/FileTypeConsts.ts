/*
 * Lists extensions in lower case and without the dot; `jpg` and `jpeg` are separate values, so a
 * test for JPEG pictures needs both.
 */
import { Consts } from '@edit/framework/core/Consts';

/** File types by their extension. */
export abstract class FileTypeConsts extends Consts {
  static readonly FLV = 'flv';
  static readonly JPG = 'jpg';
  static readonly JPEG = 'jpeg';
  static readonly MP3 = 'mp3';
  static readonly MP4 = 'mp4';
  static readonly PNG = 'png';
  static readonly TMP = 'tmp';
  static readonly XML = 'xml';
}
