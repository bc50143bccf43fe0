import { phone } from '@phone/platform/Phone';
import { agreementAddress } from '@phone/settings/firm';

/** @param document 1 the user agreement, 2 the privacy policy */
export function openAgreement(document: 1 | 2): void {
  const [agreement, title] = document === 1 ? (['terms', '用户协议'] as const) : (['privacy', '隐私政策'] as const);
  phone.pages.open('pages/webKX/webKX', { url: agreementAddress(agreement, true), title });
}
