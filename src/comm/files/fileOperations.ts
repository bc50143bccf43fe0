import { phone } from '@phone/platform/Phone';
import type { Area } from '@phone/platform/splitPath';
import { type Outcome, settle } from './settle';

const COPY = '_doc/img/new.png';

/** Gives a data URL, or the text itself. */
export function readFileContent(path: string, asDataURL = true): Promise<Outcome<string>> {
  return settle(async () => {
    const content = await phone.files.read(path);
    return asDataURL ? toDataURL(content) : content.text();
  });
}

async function toDataURL(content: Blob): Promise<string> {
  const bytes = new Uint8Array(await content.arrayBuffer());
  let text = '';
  for (let i = 0; i < bytes.length; i += 8192) text += String.fromCharCode(...bytes.subarray(i, i + 8192));
  return `data:${content.type || 'application/octet-stream'};base64,${btoa(text)}`;
}

/** The path of a file; an empty one is made when asked for. */
export function getFileEntry(area: Area, path: string, create = false): Promise<Outcome<string>> {
  return settle(async () => {
    const whole = `${area}/${path}`;
    if (await phone.files.exists(whole)) return whole;
    if (!create) throw new Error('文件不存在');
    await phone.files.write(whole, '');
    return whole;
  });
}

/** The path of a folder. Folders need no making: they are there as soon as something is in them. */
export function getDirectoryEntry(area: Area, path: string, create = true): Promise<Outcome<string>> {
  return settle(async () => {
    const whole = `${area}/${path}`;
    if (!create && !(await phone.files.exists(whole))) throw new Error('目录不存在');
    return whole;
  });
}

/** Copies the app's logo to where it can be changed. */
export function copyFile(): Promise<Outcome<string>> {
  return settle(async () => {
    const logo = await phone.files.read('_www/static/logo.png').catch(() => {
      throw new Error('logo不存在');
    });
    await phone.files.write(COPY, logo);
    return phone.files.fullPath(COPY);
  });
}

/** The system's own paths of what is in a folder. */
export function getDirFiles(area: Area, path: string): Promise<Outcome<string[]>> {
  return settle(async () => {
    const entries = await phone.files.list(`${area}/${path}`);
    if (!entries.length && path && !(await phone.files.exists(`${area}/${path}`))) throw new Error('目录不存在');
    return entries.map((entry) => phone.files.fullPath(entry));
  });
}

export const getSystemDirFiles = (area: Area): Promise<Outcome<string[]>> => getDirFiles(area, '');

export function getFileFullPath(path: string): Promise<Outcome<string>> {
  return settle(async () => {
    if (!(await phone.files.exists(path))) throw new Error('文件不存在');
    return phone.files.fullPath(path);
  });
}

export function savePrivateDocFile(path: string, text: string): Promise<Outcome<void>> {
  return settle(() => phone.files.write(`_doc/${path}`, text));
}

export function deletePrivateDocFile(path: string): Promise<Outcome<void>> {
  return settle(() => phone.files.remove(`_doc/${path}`));
}

/** Loads an address as a data URL. */
export async function getBase64FromUrl(url: string): Promise<Outcome<string>> {
  const path = `_doc/download/${Date.now()}-${Math.random().toString(36).slice(2)}`;
  const loaded = await settle(async () => {
    const { status } = await phone.download(url, path);
    if (status !== 200) throw new Error(String(status));
  });
  const content = loaded.suc ? await readFileContent(path) : loaded;
  await settle(() => phone.files.remove(path));
  return content;
}
