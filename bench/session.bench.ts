import { QueueEvent } from '@edit/framework/events/QueueEvent';
import { assign } from '@edit/framework/records/assign';
import { DWPresenter } from '@edit/framework/session/DWPresenter';
import { flashvars } from '@edit/framework/session/flashvars';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { MemoryReplyStore } from '@edit/server/http/ReplyStore';
import { ResponseCacheDB } from '@edit/server/http/ResponseCacheDB';
import { runLoads } from '@edit/server/runLoads';
import { setup } from '@edit/setup';
import { startBackend } from '../backend/server';
import { Client } from '../tests/backend/client';
import { productLoads } from '../tests/edit/server/productLoads';
import { bench } from './bench';

const backend = await startBackend({ port: 0, dataDir: ':memory:' });
const { key, url } = await new Client(backend.url).signIn('demo');
assign(flashvars, { cvnHost: url, erpHost: url, loginHost: url, key, store_id: '125' });

/** A page's start, and then all that its products are drawn with. */
async function start(kept: MemoryReplyStore): Promise<MemoryReplyStore> {
  StorageUtil.local.clear();
  StorageUtil.local.setItem('key', key);
  ResponseCacheDB.instance = new ResponseCacheDB(kept);
  setup();
  void ResponseCacheDB.instance.init();
  const { instance: presenter } = DWPresenter;
  const ready = new Promise((resolve) => {
    presenter.queue.addEventListener(QueueEvent.QUEUE_END, () => presenter.config.threed.baseTextures && resolve(0));
  });
  presenter.start(null, flashvars);
  await ready;
  await runLoads(presenter.config.product.list.toArray().flatMap((product) => productLoads(product)));
  return kept;
}

await bench('Starting a session, cold, with all that its products need', [3], () => new MemoryReplyStore(), start);
await bench('The same with the replies of an earlier one', [3], () => start(new MemoryReplyStore()), start);
await backend.close();
