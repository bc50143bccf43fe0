import { appConfig } from './appConfig';
import { buildConfig } from './buildConfig';
import { readData } from './tooler';

/** Scheme, host and port of a web address, and nothing for any other one or one with a user in it. */
export function originOf(address: string): string | null {
  try {
    const { protocol, username, password, origin } = new URL(address);
    return /^https?:$/.test(protocol) && !username && !password ? origin : null;
  } catch {
    return null;
  }
}

/** One of the build's servers, or that of the signed-in store. Only they get the session key and are listened to. */
export function isOwnHost(address: string): boolean {
  const { cvnHost, erpHost, loginHost, webHost } = appConfig;
  const own = [
    cvnHost,
    erpHost,
    loginHost,
    webHost,
    buildConfig.agreementBaseUrl,
    readData('erpHost'),
    readData('comHost'),
  ];
  const origin = originOf(address);
  return origin !== null && own.some((host) => host && originOf(host) === origin);
}
