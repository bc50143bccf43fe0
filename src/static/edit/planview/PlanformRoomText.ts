import { DWConfig } from '@edit/framework/session/DWConfig';
import { Figure, sizeOfText } from './Figure';
import { PlanformText } from './PlanformText';

/** Names the indoor or the outdoor side of the view from above. */
export class PlanformRoomText extends Figure {
  /** 1 for windows that are seen from the room; otherwise the sides change places. */
  angle = 1;
  fontSize = 14;
  width = 0;
  height = 0;

  constructor(readonly type: 'in' | 'out') {
    super();
  }

  /** Which of the plan's words it shows. */
  private get shown(): 'planformInText' | 'planformOutText' {
    return (this.type === 'in') === (this.angle === 1) ? 'planformInText' : 'planformOutText';
  }

  /** The user's own word. @returns whether it is another one */
  write(text: string): boolean {
    const plan = DWConfig.instance.project.data;
    if (!plan || !text || text === plan[this.shown]) return false;
    plan[this.shown] = text;
    plan.planformTextModifyed = true;
    return true;
  }

  /** The series may have words of its own for the two sides, unless the user has changed them. */
  update(): void {
    const { bom, project } = DWConfig.instance;
    const plan = project.data;
    this.clear();
    if (!plan) return;
    const words = bom.data?.planformText?.trim().split('-') ?? [];
    if (words.length > 1 && !plan.planformTextModifyed) {
      plan.planformInText = words[0] || plan.planformInText || '室内';
      plan.planformOutText = words[1] || plan.planformOutText || '室外';
    }
    const text = plan[this.shown];
    ({ width: this.width, height: this.height } = sizeOfText(text, this.fontSize));
    this.letter({ text, at: { x: 0, y: 0 }, size: this.fontSize, color: PlanformText.INK });
  }
}
