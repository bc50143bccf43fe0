import type { Choice } from './Choice';

/** From which side of the window a hardware item is fitted and seen. */
export abstract class MetalOrient {
  static readonly IN = 0;
  static readonly OUT = 1;
  static readonly SIDE = 2;
  static readonly NONE = -1;

  static readonly MAP: Readonly<Record<string, string>> = {
    [MetalOrient.IN]: '室内',
    [MetalOrient.OUT]: '室外',
    [MetalOrient.NONE]: '',
  };

  static readonly PROVIDER: readonly Choice<number>[] = [
    { label: '室内', value: MetalOrient.IN },
    { label: '室外', value: MetalOrient.OUT },
  ];
}
