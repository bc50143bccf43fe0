/** How imports begin, and the folder that is meant. `tsconfig.json` says the same. */
export const ALIASES: Readonly<Record<string, string>> = {
  '@phone': 'src',
  '@edit': 'src/static/edit',
  '@shared': 'src/shared',
  '@tests': 'tests',
};
