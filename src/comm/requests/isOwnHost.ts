import { isOn, knownServers, readHosts } from '@phone/settings/hosts';
import { appConfig } from '../appConfig';
import { readData } from '../tooler';

/** One of the build's servers, or that of the signed-in store. Only they get the session key and are listened to. */
export function isOwnHost(address: string): boolean {
  const { cvnHost, erpHost, loginHost, webHost } = appConfig;
  const known = knownServers({ ...readHosts(), cvnHost, erpHost, loginHost, webHost });
  return isOn(address, [...known, readData('erpHost'), readData('comHost')]);
}
