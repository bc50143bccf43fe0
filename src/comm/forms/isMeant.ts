import { phone } from '@phone/platform/Phone';

/** @param question about what the user may have overlooked; empty when there is nothing to ask */
export const isMeant = async (question: string): Promise<boolean> =>
  !question || phone.ask({ title: '提示', content: question });
