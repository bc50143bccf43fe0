import { reckon } from '@edit/shell/panels/reckon';
import { expect, test } from 'vitest';

test.each([
  ['1200-2×60', 1080],
  ['12+3×2', 18],
  ['7÷2', 3.5],
  ['-3+5', 2],
  ['5×-2', -10],
  ['5-+-3', 8],
  ['8÷2÷2', 2],
  ['.5+5.', 5.5],
  ['0012', 12],
  ['5--3', null],
  ['1.2.3', null],
  ['×5', null],
  ['5+', null],
  ['.', null],
  ['5÷0', null],
  ['5e3', null],
  ['alert(1)', null],
])('%s', (text, value) => expect(reckon(text)).toBe(value));
