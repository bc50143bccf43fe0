import { NoInstance } from '@edit/framework/core/NoInstance';
import type { Handler } from '@edit/server/http/deliver';
import { URILoader, type UploadRequest } from './URILoader';

/** A form that is ready to be sent. */
export interface UploadForm {
  readonly url: string;
  readonly request: UploadRequest;
  forEach(visit: (value: unknown) => void): void;
  /** Releases what the form holds. */
  free(): void;
}

export interface UploadEvent {
  readonly target: { readonly data?: unknown };
}

/** Uploads, one at a time on the whole page. Each ends in one of its two handlers, unless it is cancelled. */
export class MultipartUtil extends NoInstance {
  private static loader: URILoader | null = null;
  private static resultHandler: Handler<UploadEvent> = null;
  private static faultHandler: Handler<unknown> = null;

  /** Takes the place of an upload that is still under way, which fails by that. */
  static load(
    form: UploadForm,
    timeoutSec = 30,
    onResult: Handler<UploadEvent> = null,
    onFault: Handler<unknown> = null,
  ): void {
    if (MultipartUtil.loader) MultipartUtil.fault(new Error('另一项上传已开始！'));
    const loader = new URILoader(timeoutSec);
    MultipartUtil.loader = loader;
    MultipartUtil.resultHandler = onResult;
    MultipartUtil.faultHandler = onFault;
    // Answers to an upload whose place another one has taken are ignored.
    const isCurrent = (): boolean => MultipartUtil.loader === loader;
    try {
      loader.load(form.request).then(
        (data) => isCurrent() && MultipartUtil.result({ target: { data } }),
        (failure: unknown) => isCurrent() && MultipartUtil.fault(failure),
      );
    } catch {
      MultipartUtil.fault(); // the form itself is at fault, so there is nothing to tell of the way
    }
  }

  static result(event: UploadEvent): void {
    const { resultHandler } = MultipartUtil;
    MultipartUtil.clear();
    resultHandler?.(event);
  }

  /** @param failure none when the upload couldn't even start */
  static fault(failure?: unknown): void {
    const { faultHandler, loader } = MultipartUtil;
    MultipartUtil.clear();
    loader?.close();
    faultHandler?.(failure);
  }

  /** False when nothing was under way. */
  static cancel(): boolean {
    const { loader } = MultipartUtil;
    if (!loader?.loading) return false;
    MultipartUtil.clear();
    loader.close();
    return true;
  }

  private static clear(): void {
    MultipartUtil.loader = MultipartUtil.resultHandler = MultipartUtil.faultHandler = null;
  }
}
