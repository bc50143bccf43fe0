/**
 * How the variables of profile conditions are compared: as numbers or as texts. A variable that isn't listed is
 * compared as text.
 */
export abstract class ExpressionTypes {
  static readonly TYPES: Readonly<Record<string, 'number' | 'text'>> = {
    K_WAI: 'text',
    K_NEI: 'text',
    K_MJ: 'number',
    K_GAO: 'number',
    K_KUAN: 'number',
    K_JXLX: 'text',
    K_HGAO: 'number',
    K_ZSCODE: 'text',
    K_WCCL: 'text',
    T_SX: 'text',
    TDK: 'text',
    S_GAO: 'number',
    S_KUAN: 'number',
    S_MJ: 'number',
    S_BLHD: 'number',
    S_KZSCODE: 'text',
    S_WCCL: 'text',
    ZH_SBLHD: 'number',
    ZH_ZSCODE: 'text',
    S_ZSCODE: 'text',
    YFJC: 'text',
    YFCL: 'text',
    CLCD: 'number',
    FABH: 'text',
    WCCL: 'number',
    LDDJ: 'text',
    HOLE_THICKNESS: 'number',
  };
}
