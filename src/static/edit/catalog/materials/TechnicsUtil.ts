import { NoInstance } from '@edit/framework/core/NoInstance';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { TechnicsData } from './TechnicsData';

/** The loaded glass technics. */
export class TechnicsUtil extends NoInstance {
  /** The known record of the id, else a new one that is known from now on. */
  static cresateTechnics(raw: { id?: string | number }): TechnicsData {
    const known = TechnicsUtil.retrieveTechnics(raw.id ?? '');
    if (known) return known;
    const technics = new TechnicsData(raw);
    TechnicsUtil.registTechnics(technics);
    return technics;
  }

  static retrieveTechnics(id: string | number): TechnicsData | null {
    return DWConfig.instance.profile.technics.get(String(id)) ?? null;
  }

  static registTechnics(technics: TechnicsData): void {
    DWConfig.instance.profile.technics.set(technics.id, technics);
  }
}
