import { phone } from '@phone/platform/Phone';
import { buildConfig } from '../buildConfig';

/** @param document 1 the user agreement, 2 the privacy policy */
export function openAgreement(document: 1 | 2): void {
  const { agreementBaseUrl, useragreement, private: policy } = buildConfig;
  const [file, title] = document === 1 ? [useragreement, '用户协议'] : [policy, '隐私政策'];
  phone.pages.open('pages/webKX/webKX', { url: agreementBaseUrl + file, title });
}
