import { ReferViews } from '../registries/ReferViews';

/** A short message that goes by itself. */
export class CVPrompt {
  static show(text: string): null {
    ReferViews.instance?.prompt?.setContent(text);
    return null;
  }
}
