import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Network } from '@edit/framework/session/Network';
import { HttpUtils } from '@edit/server/http/HttpUtils';
import { isUnreached } from '@edit/server/http/request';
import { isPage } from '@shared/requests/isPage';

/** Colours of replies that took less than so many ms; 0 stands for none. */
const COLORS = [
  [1, '#ff0000'],
  [300, '#00CC00'],
  [1000, '#FFCC00'],
  [Infinity, '#FF0000'],
] as const;

/** How fast the store's server answers. The page has it asked now and then. */
export class NetStatusLogic extends DWLogic {
  private detecting = false;
  /** The server has said something else than a page, so that a page isn't its own. */
  private isKnown = false;

  /** One probe at a time. */
  detectNet(): void {
    const { config } = this;
    if (this.detecting || !config.erpHost) return;
    this.detecting = true;
    const start = performance.now();
    const show = (milliseconds: number): void => {
      this.detecting = false;
      this.analyzeStatus(milliseconds);
    };
    const url = `${config.erpHost}api/sysval/detect`;
    HttpUtils.post(
      url,
      { key: config.key },
      ({ result }) => {
        const isOurs = !isPage(result);
        this.isKnown ||= isOurs;
        Network.note(isOurs || !this.isKnown);
        if (Network.isLost) return show(0);
        show(Math.max(Math.round(performance.now() - start), 1));
      },
      (failure) => {
        if (isUnreached(failure)) Network.note(false);
        show(0);
      },
      { unasked: true },
    );
  }

  /** @param milliseconds that the server took; 0 when it didn't answer */
  analyzeStatus(milliseconds: number): void {
    const { config, views } = this;
    const stateColor = COLORS.find(([below]) => milliseconds < below)![1];
    config.netStatus.stateColor = stateColor;
    config.netStatus.stateDesc = milliseconds;
    views.netStatus?.update(milliseconds, stateColor);
  }
}
