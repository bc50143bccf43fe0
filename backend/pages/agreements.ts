import type { Call, Content } from '../calls/Endpoint';
import { Refusal } from '../calls/Refusal';
import { html, page } from './html';

interface Agreement {
  readonly title: string;
  readonly parts: readonly (readonly [heading: string, text: string])[];
}

/** By the end of their file names. The firm's own stores have the build's name in front of it. */
const AGREEMENTS: Readonly<Record<string, Agreement>> = {
  useragreement: {
    title: '用户协议',
    parts: [
      [
        '服务内容',
        '本软件供门窗门店及其店员设计门窗、生成报价并管理顾客与订单。演示环境中的门店、顾客和订单均为虚构。',
      ],
      ['账号', '账号由门店管理。请妥善保管密码；店员离职时，门店应及时停用其账号。'],
      ['设计与报价', '下单前请核对尺寸、配置和价格。方案提交工厂后，以工厂确认的订单为准。'],
      ['内容', '您上传的图片和填写的资料归您所有，仅用于为您提供本软件的功能。请勿上传与业务无关或违法的内容。'],
    ],
  },
  private: {
    title: '隐私政策',
    parts: [
      ['我们保存什么', '账号姓名与手机号，您录入的顾客资料，方案、订单以及现场照片。'],
      ['用于什么', '用于登录、设计、报价和下单。顾客资料只对本门店可见，提交订单后对承接订单的工厂可见。'],
      ['保存在哪里', '演示环境的全部数据保存在运行本程序的电脑上，不会发送给第三方。'],
      ['您的权利', '您可以在个人中心修改资料和密码，也可以请门店删除您的账号与顾客资料。'],
    ],
  },
};

export function agreementPage({ fields }: Call): Content {
  const [, name = ''] = /(?:^|[_/])([a-z]+)\.html$/.exec(fields.text('path')) ?? [];
  if (!Object.hasOwn(AGREEMENTS, name)) throw new Refusal('页面不存在');
  const { parts, title } = AGREEMENTS[name]!;
  return page({
    title,
    body: html`<main class="prose">
      <h1>${title}</h1>
      ${parts.map(
        ([heading, text]) =>
          html`<h2>${heading}</h2>
            <p>${text}</p>`,
      )}
    </main>`,
  });
}
