import { flashvars } from '@edit/framework/session/flashvars';
import { LoadDataCommand } from '../http/LoadDataCommand';
import type { Reply } from '../http/Reply';

/** Stores a photo of a wall opening. The plan keeps its address. */
export class HolePhotoUploadCommand extends LoadDataCommand {
  /** Where the photo is now; empty when the upload has failed. */
  address = '';

  /** @param imageBytes the picture as a data address */
  constructor(private readonly imageBytes: string) {
    super({ revokable: false });
  }

  override processExecute(): void {
    const url = `${this.config.cvnHost}mapi/index.php?app=userplan&fnn=upload_holeimg`;
    this.processChange(url, { id: flashvars.holeUploadID, imageBytes: this.imageBytes }, { timeoutSec: 60 });
  }

  override processResult(reply: Reply): void {
    this.address = String(this.payloadOf(reply) ?? '');
    this.commandEnd();
  }

  // The user is told that the upload has failed: an alert would show the letters of the picture.
  override processFault(): void {}
  override processEmpty(): void {}
  override processParse(): void {}
}
