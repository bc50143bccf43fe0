import { Rectangle } from '@edit/geometry/plane/Rectangle';
import type { CTTextField } from '../canvas/CTTextField';
import type { DWSprite } from '../canvas/DWSprite';

/** A label beside the design. Where rulers stand, it makes way for them. */
export interface SideLabel {
  /** Takes its place anew, after rulers or the zoom have changed. */
  keepClear(): void;
}

/** Of the box behind the text, as measured on the text. */
const MARGIN = 8;

/**
 * Puts the text of a label to its place, and from there below or right of all rulers that it would cover.
 * @param axis along which the label stands away from the design
 * @param distance to the middle of the text, as measured on the text
 */
export function keepClear(label: DWSprite, text: CTTextField, axis: 'x' | 'y', distance = 0): void {
  const scale = label.scale.x;
  text.position.set(axis === 'x' ? distance : 0, axis === 'y' ? distance : 0);
  const [length, thickness] = [text.width + MARGIN, text.height + MARGIN];
  const [width, height] = text.angle % 180 ? [thickness, length] : [length, thickness];
  const [x, y] = [label.x + (text.x - width / 2) * scale, label.y + (text.y - height / 2) * scale];
  const box = new Rectangle(x, y, width * scale, height * scale);
  text[axis] += (label.views.assist?.rulers.distanceToRoom(box, axis) ?? 0) / scale;
}
