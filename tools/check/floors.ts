export const EDITOR = 'src/static/edit/';

/**
 * The floors that all programs stand on, from the ground up. Folders of one floor are parted by a blank. A file imports
 * from its own floor or a lower one; `import type` is free.
 */
export const GROUND: readonly string[] = [
  'src/settings',
  'src/static/edit/framework src/static/edit/geometry',
  'src/static/edit/codes',
  'src/shared',
  'src/platform',
];

/** The floors of each program above that. Start-up, pages of their own and `spare` stand above them all. */
export const PROGRAMS: Readonly<Record<string, readonly string[]>> = {
  [EDITOR]: [
    'catalog',
    'document',
    'calculation',
    'server',
    'views',
    'edits',
    'tools',
    'planview',
    'model3d',
    'quotation',
    'workflow',
    'controllers',
    'kit',
    'dialogs',
    'shell',
  ],
  'src/': ['comm store', 'components', 'pages'],
  'backend/': ['calls', 'demo', 'state', 'pages', 'endpoints', 'http'],
};

/** Folders that load without a screen, and names that do in every folder. */
export const CORE_FOLDERS: readonly string[] = [
  'framework',
  'geometry',
  'codes',
  'catalog',
  'document',
  'calculation',
  'server',
  'edits',
  'tools',
  'workflow',
  'quotation',
  'controllers',
];
export const CORE_NAMES = /(Data|Util|Command|Logic)$/;

/** Modules that need a screen to load. */
export const SCREEN_MODULES = /^(pixi\.js|three)(\/|$)|\.(vue|css)$/;

/**
 * Programs of their own beside the editor, by folder, with the folders they share with it. They load nothing else of
 * the editor, and always have a screen.
 */
export const PAGES: Readonly<Record<string, readonly string[]>> = {
  preview: ['model3d/surfaces'],
};

/** Folders that are loaded together with a screen, whatever their files are called. */
export const SCREEN_FOLDERS = /^model3d\/(scene|surfaces)\//;
