import { phone, type Share } from '@phone/platform/Phone';
import { firm } from '@phone/settings/firm';
import { originOf } from '@phone/settings/hosts';
import { appConfig } from './appConfig';
import { buildConfig } from './buildConfig';

const PICTURE = 'static/logo.png';

/** Shares a page with one contact, without the session key in its address. */
export async function shareLink({ href, title, summary, imageUrl }: Partial<Share> = {}): Promise<void> {
  try {
    const link = new URL(originOf(href ?? '') ? href! : buildConfig.shareUrl);
    link.searchParams.delete('key');
    await phone.share({
      title: title || '产品列表',
      summary: summary || '点击访问产品列表详情',
      href: link.href,
      imageUrl: imageUrl || new URL(firm.logo || PICTURE, appConfig.webHost).href,
    });
  } catch (error) {
    console.log(error);
  }
}
