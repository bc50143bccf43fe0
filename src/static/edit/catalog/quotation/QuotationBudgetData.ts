import { BaseData } from '@edit/framework/records/BaseData';
import { formulaText } from '@edit/framework/records/formulaText';
import { num, record, text } from '@edit/framework/records/record';
import { ProfileUtil } from '../materials/ProfileUtil';
import { QuotationUtil } from './QuotationUtil';

/** A budget formula of a template: which item a part takes besides its own, how many and how long. */
export class QuotationBudgetData extends record(BaseData, {
  profileID: text('materiel_id'),
  /** A ProfileType. */
  profileType: num('formula_materialtype'),
  /** 2: a formula names the item by its catalog number. */
  profileIDType: num('formula_type', 1),
  formulaProfileID: text('material_formula'),
  /** An even one is upright. */
  position: text('site'),
  /** The two end cuts, joined by "-"; after "exp:" a formula that yields them. */
  formulaAngle: text('angle_formula'),
}) {
  constructor(raw?: object | string | null) {
    super(raw, 'quotationBudget');
  }

  get profile(): ReturnType<typeof ProfileUtil.retrieveProfile> {
    return ProfileUtil.retrieveProfile(this.profileID, this.profileType);
  }

  // Lengths in mm.

  get formulaLength(): string {
    return formulaText(this, 'length_formula');
  }

  get formulaWidth(): string {
    return formulaText(this, 'glassW_formula');
  }

  get formulaHeight(): string {
    return formulaText(this, 'glassH_formula');
  }

  get formulaCount(): string {
    return formulaText(this, 'number_formula');
  }

  /** Yields a colour id, two of them joined by "-", or a text. */
  get formulaColor(): string {
    return formulaText(this, 'color_formula');
  }

  get formulaMemo(): string {
    return formulaText(this, 'comment');
  }

  /** Whether its formulas ask about the fills of sashes. */
  get theoremFans(): boolean {
    return QuotationUtil.theoremFans(this);
  }
}
