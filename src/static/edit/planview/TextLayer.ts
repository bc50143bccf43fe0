import { Figure } from './Figure';

/** Texts that can be read however small the drawing is: all about them is measured in pixels of the picture. */
export class TextLayer extends Figure {
  /** What a pixel of the picture is in the drawing, in mm. */
  pixel = 1;
}
