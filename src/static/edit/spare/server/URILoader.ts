import { KXObject } from '@edit/framework/core/KXObject';
import { request } from '@edit/server/http/request';
import { SessionKey } from '@edit/server/http/SessionKey';

export interface UploadRequest {
  readonly url: string;
  readonly data: FormData;
}

/** One upload, as multipart form data. */
export class URILoader extends KXObject {
  private controller: AbortController | null = null;

  /** @param timeout in seconds, for the whole upload */
  constructor(readonly timeout: number) {
    super();
  }

  get loading(): boolean {
    return this.controller !== null;
  }

  /** Answers the server's reply. */
  load({ url, data }: UploadRequest): Promise<unknown> {
    if (!SessionKey.isFor(url)) data.delete('key');
    this.controller = new AbortController();
    return request(url, { method: 'POST', body: data, seconds: this.timeout, controller: this.controller })
      .then((reply) => reply.data)
      .finally(() => (this.controller = null));
  }

  close(): void {
    this.controller?.abort(new Error('上传已取消！'));
  }
}
