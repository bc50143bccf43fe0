/*
 * Loads transfer frame designs for a list of uses, then passes each use to SchemeBuilder.
 */
import type { SchemeTransferData } from '@edit/catalog/schemes/SchemeTransferData';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import type { Reply } from '../http/Reply';
import { CatalogLoadCommand } from '../products/CatalogLoadCommand';
import { SchemeBuilder, type TransferUse } from './SchemeBuilder';
import { TRANSFERS } from './schemeSources';

/** Designs of the transfer frames that leaves name, each with templates for every use. */
export class TransferLoadDataCommand extends CatalogLoadCommand<SchemeTransferData, readonly TransferUse[]> {
  constructor(uses: readonly TransferUse[]) {
    super(TRANSFERS, uses);
  }

  override async processResult(reply: Reply): Promise<void> {
    // The base class handles the reply first, and is awaited, so that the steps below don't run
    // ahead of it.
    await super.processResult(reply);
    // The Set gives one warning per design object, even when several uses share it.
    for (const scheme of new Set(this.query.map((use) => use.scheme)))
      if (scheme.ispublish === 0) CVPrompt.show(`转换框已经下线！id：${scheme.id}, 名称：${scheme.label}`);
    for (const use of this.query) SchemeBuilder.transfer(use);
  }
}
