/** The editor's folders from the ground up. A file imports from its own row or a lower one; `import type` is free. */
export const LAYERS: readonly (readonly string[])[] = [
  ['framework', 'geometry'],
  ['document', 'catalog', 'calculation', 'server'],
  ['views'],
  ['structure', 'details'],
  ['tools', 'controllers', 'workflow', 'quotation', 'planview', 'model3d'],
  ['shell', 'dialogs'],
];

/** Files with these names count as the second row wherever they live, as long as they import nothing higher. */
export const LOW_NAMES = /(Data|Util|Code|Codes|Type|Types|Mode|Const|Consts|Images|Variable)$/;

/** What loads without a screen: these folders, and these names in every folder. */
export const CORE_FOLDERS: readonly string[] = [
  'framework',
  'geometry',
  'document',
  'catalog',
  'calculation',
  'server',
  'structure',
  'details',
  'tools',
  'controllers',
  'workflow',
  'quotation',
];
export const CORE_NAMES = /(Data|Util|Command|Logic)$/;

/** Modules that need a screen to load. */
export const SCREEN_MODULES = /^(pixi\.js|three)(\/|$)|\.(vue|css)$/;

/**
 * Programs of their own beside the editor, by folder, with the folders they share with it. Whoever opens one loads
 * nothing else of the editor, and always has a screen.
 */
export const PAGES: Readonly<Record<string, readonly string[]>> = {
  preview: ['model3d/surfaces'],
};

/** What these folders hold is loaded together with a screen, whatever its name. */
export const SCREEN_FOLDERS = /^model3d\/(scene|surfaces)\//;
