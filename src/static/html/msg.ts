import { createCheckButton, showCode } from './showCode';

showCode(createCheckButton());
