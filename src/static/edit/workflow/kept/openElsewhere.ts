import { DWConfig } from '@edit/framework/session/DWConfig';

/** For other windows to say that they have a plan open, in ms. */
const PATIENCE = 500;

/** What the editor's windows say to each other about the plans of this device. */
type Message = { readonly ask: string } | { readonly open: string };

/** The other windows. Older browsers can't reach them. */
let others: BroadcastChannel | null = null;

/** From now on this window tells the others whether it has a plan open. */
export function joinWindows(): void {
  if (typeof BroadcastChannel === 'undefined') return;
  others ??= new BroadcastChannel('plans');
  others.onmessage = ({ data }: MessageEvent<Message>) => {
    const own = DWConfig.instance?.project.data?.localId;
    if ('ask' in data && data.ask && data.ask === own) others!.postMessage({ open: data.ask } satisfies Message);
  };
}

/** Whether another window has the kept plan open: saved from both, it would become two plans. */
export async function isOpenElsewhere(id: string): Promise<boolean> {
  if (!others) return false;
  return new Promise((resolve) => {
    const hear = ({ data }: MessageEvent<Message>): void => void ('open' in data && data.open === id && settle(true));
    const settle = (isOpen: boolean): void => {
      others!.removeEventListener('message', hear);
      resolve(isOpen);
    };
    others!.addEventListener('message', hear);
    others!.postMessage({ ask: id } satisfies Message);
    setTimeout(() => settle(false), PATIENCE);
  });
}
