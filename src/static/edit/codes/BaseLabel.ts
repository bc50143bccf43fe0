import type { Choice } from './Choice';

/** The server's number of a base line; series name their allowed base lines by it. */
type BaseLabelChoice = Choice & { readonly index: string };

/** Lines of a profile's cross-section, one of which lies on the design line of the edge. */
export abstract class BaseLabel {
  static readonly XQS = 'XQS'; // start
  static readonly XZZ = 'XZZ'; // end
  static readonly XCR = 'XCR'; // insertion
  static readonly XFC = 'XFC'; // reverse insertion
  static readonly XJG = 'XJG'; // sight
  static readonly XFJ = 'XFJ'; // reverse sight
  static readonly XZJ = 'XZJ'; // centre
  static readonly CST = 'CST';

  static readonly LABELS: Readonly<Record<string, string>> = {
    [BaseLabel.XQS]: '起始线',
    [BaseLabel.XZZ]: '终止线',
    [BaseLabel.XCR]: '插入线',
    [BaseLabel.XFC]: '反向插入线',
    [BaseLabel.XJG]: '见光线',
    [BaseLabel.XFJ]: '反向见光线',
    [BaseLabel.XZJ]: '中线',
  };

  /** Offered for frame sections. */
  static readonly BASE_FRAME: readonly Choice[] = [
    { label: '起始线', value: BaseLabel.XQS },
    { label: '中线', value: BaseLabel.XZJ },
    { label: '终止线', value: BaseLabel.XZZ },
    { label: '见光线', value: BaseLabel.XJG },
    { label: '反向见光线', value: BaseLabel.XFJ },
  ];

  static readonly PROVIDER: readonly BaseLabelChoice[] = [
    { label: '起始线', value: BaseLabel.XQS, index: '3' },
    { label: '反向见光线', value: BaseLabel.XFJ, index: '6' },
    { label: '反向插入线', value: BaseLabel.XFC, index: '7' },
    { label: '中线', value: BaseLabel.XZJ, index: '5' },
    { label: '插入线', value: BaseLabel.XCR, index: '2' },
    { label: '见光线', value: BaseLabel.XJG, index: '1' },
    { label: '终止线', value: BaseLabel.XZZ, index: '4' },
  ];
}
