import { showcasePage } from '../pages/showcase';
import type { Endpoints } from './Endpoint';

/** What opens in a window or a web view of its own. */
export const PAGES: Endpoints = {
  'appshare/home': { page: true, answer: showcasePage },
};
