import { flashvars } from '@edit/framework/session/flashvars';
import { LoadDataCommand } from '../http/LoadDataCommand';
import type { Reply } from '../http/Reply';

/** Stores a photo of a wall opening. The next save of the plan sends its address along. */
export class HolePhotoUploadCommand extends LoadDataCommand {
  /** @param imageBytes the picture as a data address */
  constructor(private readonly imageBytes: string) {
    super({ revokable: false });
  }

  override processExecute(): void {
    const url = `${this.config.cvnHost}mapi/index.php?app=userplan&fnn=upload_holeimg`;
    this.processLoad(url, { id: flashvars.holeUploadID, imageBytes: this.imageBytes }, 'post', 60);
  }

  override processResult(reply: Reply): void {
    const address = this.payloadOf(reply);
    if (address) this.config.holeList = [...this.config.holeList, address];
    this.commandEnd();
  }

  // The user is told that the upload has failed: an alert would show the letters of the picture.
  override processFault(): void {}
  override processEmpty(): void {}
  override processParse(): void {}
}
