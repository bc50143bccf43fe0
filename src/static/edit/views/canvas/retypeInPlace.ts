import {
  type BatchableText,
  type CanvasTextOptions,
  CanvasTextGenerator,
  type TextStyle,
  updateTextBounds,
  type WebGLRenderer,
} from 'pixi.js';
import { TextSheets } from './TextSheets';

/** What the renderer keeps of a text. */
interface Typed {
  readonly _gpuData: Readonly<Record<number, BatchableText | undefined>>;
  _didTextUpdate: boolean;
}

/**
 * When a text changes, the renderer gathers all that is drawn together with it anew: each text has a texture of its own,
 * and the graphics card takes a few at a time. Here many texts share one, and a changed text is written over the old.
 */
export function retypeInPlace({ canvasText, renderPipes, texture: card, uid }: WebGLRenderer): void {
  const sheets = new TextSheets(card);
  const { getTexture, returnTexture } = canvasText;
  canvasText.getTexture = (options: CanvasTextOptions | string) => {
    const { resolution, style, text } = options as { resolution: number; style: TextStyle; text: string };
    const drawn = CanvasTextGenerator.getCanvasAndContext({ text, style, resolution });
    const { width, height } = drawn.frame;
    const texture = sheets.add(drawn.canvasAndContext.canvas as HTMLCanvasElement, width, height, resolution);
    CanvasTextGenerator.returnCanvasAndContext(drawn.canvasAndContext);
    return texture ?? getTexture.call(canvasText, options as CanvasTextOptions);
  };
  canvasText.returnTexture = (texture) => {
    if (!sheets.remove(texture)) returnTexture.call(canvasText, texture);
  };

  const pipe = renderPipes.text;
  const gather = pipe.validateRenderable;
  pipe.validateRenderable = (text) => {
    if (text.globalDisplayStatus < 7) return false; // it will be gathered when it is shown
    const typed = text as unknown as Typed;
    const drawn = typed._gpuData[uid];
    if (!drawn?._batch) return gather.call(pipe, text);
    let known = true;
    if (drawn.currentKey !== text.styleKey) {
      canvasText.decreaseReferenceCount(drawn.currentKey);
      const texture = canvasText.getManagedTexture(text);
      known = drawn._batcher.checkAndUpdateTexture(drawn, texture);
      drawn.texture = texture;
      drawn.currentKey = text.styleKey;
    }
    typed._didTextUpdate = false;
    updateTextBounds(drawn, text);
    return !known; // on another sheet than all around it; else the renderer goes on to write its corners
  };
}
