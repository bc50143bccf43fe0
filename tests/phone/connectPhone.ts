import { appConfig } from '@phone/comm/appConfig';
import { buildConfig } from '@phone/comm/buildConfig';
import { saveData } from '@phone/comm/tooler';
import type { TestPhone } from '@phone/platform/TestPhone';
import { type RunningBackend } from '../../backend/server';
import { Client } from '../backend/client';
import { startPhone } from './startPhone';

/** A phone whose requests reach a back end, signed in when a name is given. */
export async function connectPhone({ url }: RunningBackend, name?: string): Promise<TestPhone> {
  const phone = startPhone();
  Object.assign(appConfig, { cvnHost: url, loginHost: url, webHost: url });
  Object.assign(buildConfig, { erp_url: url });
  phone.answer = async ({ url: address, method, headers, body, fields, files = {} }) => {
    const form = new FormData();
    for (const [key, text] of Object.entries(fields ?? {})) form.append(key, text);
    for (const [part, path] of Object.entries(files)) form.append(part, await phone.files.read(path), path);
    return (await fetch(address, { method, headers, body: fields ? form : body })).text();
  };
  if (name) {
    saveData('key', (await new Client(url).signIn(name)).key);
    for (const host of ['erpHost', 'comHost']) saveData(host, url);
  }
  return phone;
}

/** Asks or tells the back end something that only tests may. */
export async function control({ url }: RunningBackend, path: string, wish?: object): Promise<any> {
  const init = wish && { method: 'POST', body: JSON.stringify(wish) };
  return (await fetch(`${url}__test/${path}`, init)).json();
}
