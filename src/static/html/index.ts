import { showCode } from './showCode';

showCode();
