import vue from '@vitejs/plugin-vue';
import { existsSync, readdirSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { defineConfig, type Plugin } from 'vite';
import { previewPage } from './backend/http/previewPage.ts';
import { ALIASES } from './tools/aliases.ts';
import { findImports } from './tools/findImports.ts';
import { keepEarlier } from './tools/keepEarlier.ts';
import { loadAhead } from './tools/loadAhead.ts';
import { packTexts } from './tools/packTexts.ts';
import { readFirm } from './src/settings/firm.ts';

const here = (path: string): string => fileURLToPath(new URL(path, import.meta.url));
const source = here('src');
/** Files that are served and built as they are. */
const PICTURES = here('src/public');

/** What phone app and editor both need. Else whoever opens the one would get all of the other for it. */
const COMMON = [
  ...findImports(source, (file) => !/^(static|shared)\b/.test(file)).filter((module) =>
    /^@(edit|shared)\/[\w/]+$/.test(module),
  ),
  ...findImports(here('src/static/edit')).filter((module) => module.startsWith('@phone/platform/')),
].map((module) => `${module.replace(/^@\w+/, (name) => ALIASES[name]!)}.ts`);
/** What its first page starts with. */
const START = [
  'catalog/business/StoreData.ts',
  'framework/',
  'kit/navigation.ts',
  'kit/notify.ts',
  'server/http/',
  'shell/EditorApp.vue',
  'shell/ErrorReport.ts',
  'shell/PhoneStart.ts',
  'shell/createPages.ts',
  'shell/directives.ts',
  'shell/joinApp.ts',
  'shell/pages/SETUP.ts',
  'shell/rem.ts',
  'shell/urlCache.ts',
];
/** Of the renderer, beside what draws plans. */
const UNDRAWN = ['accessibility/', 'dom/', 'filters/.*(System|Pipe)\\.', '.*/(gpu|canvas)/', '.*/browserAll\\.'];

/** Modules by file or folder. One that has moved fails the build, which would else only become slower to load. */
function inside(root: string, ...paths: readonly string[]): string {
  for (const path of paths)
    if (!existsSync(here(root + path))) throw new Error(`vite.config.ts names ${root}${path}, which isn't there`);
  return `/${root}(${paths.join('|').replaceAll('.', '\\.')})`;
}
const editor = (...paths: readonly string[]): RegExp => new RegExp(inside('src/static/edit/', ...paths));

/**
 * The editor's scripts come in few files: on a phone each one costs a trip to the server. A file holds all that its
 * modules import and no earlier file has, so that none waits for a later one. Libraries have an index that imports all of
 * them; what of it the design view can do without is therefore put aside before the editor is gathered.
 */
const SHARED = [
  { name: 'vue', test: /node_modules\/(@?vue|pinia)\// },
  {
    name: 'common',
    test: new RegExp(
      [
        '(preload|export)-helper|modulepreload-polyfill',
        inside('src/', 'settings/', 'platform/hostedPage.ts', 'shared/page/day.jpg'),
        inside('', ...COMMON),
      ].join('|'),
    ),
  },
  { name: 'icons', test: /node_modules\/@lucide\/|shell\/assets\// },
  { name: 'base', test: editor(...START) },
  { name: 'buttons', test: /element-plus\/es\/components\/button\/style\// },
  {
    name: 'fields',
    test: new RegExp(`element-plus/es/components/(button|input)/|${inside('src/static/edit/', 'kit/shareLook.ts')}`),
  },
  { name: 'pages', test: editor('shell/pages/Login.vue', 'shell/pages/welcomePage.vue') },
  { name: 'home', test: editor('shell/pages/Home.vue') },
  { name: 'canvas', test: new RegExp(`pixi\\.js/lib/(?!index\\.|${UNDRAWN.join('|')})`) },
  { name: 'otherCanvas', test: /pixi\.js\/lib\/.*((WebGPU|Canvas)Renderer|browserAll)\./ },
  { name: 'renderer', test: editor('views/canvas/startRenderer.ts') },
  { name: 'moreFields', test: /node_modules\/element-plus\// },
  { name: 'editor', test: editor('setup.ts', 'shell/Edit.vue') },
  { name: 'planList', test: editor('shell/pages/windoorPlan.vue') },
];

/** Whoever opens a plan gets these at once. */
const DESIGN_VIEW = {
  page: '/static/edit/index.html',
  hash: '#/home',
  modules: ['pages/Home.vue', 'startRenderer.ts', 'gl/WebGLRenderer.mjs', 'edit/setup.ts', 'shell/Edit.vue'],
};

/** Records are cloned and rebuilt by the name of their class. Names of functions mean nothing. */
const NAMES = { class: true, function: false };
/** How built scripts are made small; a benchmark measures the same. */
export const SMALL = { keepNames: true, minify: { compress: { keepNames: NAMES }, mangle: { keepNames: NAMES } } };

export const alias = Object.fromEntries(Object.entries(ALIASES).map(([name, folder]) => [name, here(folder)]));

/** Whether the page server answers an address itself; all others belong to the back end. */
function isPageAddress(url: string): boolean {
  const path = decodeURIComponent(new URL(url, 'http://localhost').pathname);
  const files = [join(source, path), join(PICTURES, path), join(source, `${path}.html`)];
  return /^\/(@|__|node_modules\/)/.test(path) || files.some((file) => existsSync(file));
}

/** Links that customers get lead to the preview page as it is now; the back end only has a built one. */
const customerLinks: Plugin = {
  name: 'customer-links',
  configureServer({ middlewares }) {
    middlewares.use((request, response, next) => {
      const { pathname, search, searchParams } = new URL(request.url!, 'http://localhost');
      const page = previewPage(pathname.slice(1), searchParams.has('url'));
      if (!page || pathname === `/${page}`) next();
      else response.writeHead(302, { location: `/${page}${search}` }).end();
    });
  },
};

/** Titles and icons of the pages. */
function nameFirm(): Plugin {
  let firm = readFirm({});
  return {
    name: 'name-firm',
    configResolved: ({ env }) => void (firm = readFirm(env)),
    transformIndexHtml: {
      order: 'pre',
      handler: (html) => {
        const named = html.replaceAll('%FIRM%', firm.name);
        return firm.logo ? named.replace(/(rel="icon"\s+href=")data:image[^"]*/, `$1${firm.logo}`) : named;
      },
    },
  };
}

/** What Vite hands out to nobody by itself; a list of one's own takes the place of that. */
const SECRETS = ['.env', '.env.*', '*.{crt,pem,key,p12,pfx,cer,der}', '.npmrc', '.yarnrc.yml', '**/.git/**'];

export default defineConfig({
  // A page's address is its path below src, in development and in the build.
  root: source,
  envDir: process.env.ENV_FILE === 'none' ? false : source,
  plugins: [vue(), loadAhead(DESIGN_VIEW), packTexts(), keepEarlier(), customerLinks, nameFirm()],
  resolve: { alias },
  server: {
    fs: { deny: [...SECRETS, '*.db*'] },
    proxy: {
      '^/': {
        target: process.env.BACKEND,
        bypass: ({ url = '/' }) => (isPageAddress(url) ? url : undefined),
      },
    },
  },
  build: {
    outDir: here('dist'),
    rolldownOptions: {
      input: readdirSync(source, { recursive: true, encoding: 'utf8' })
        .filter((file) => file.endsWith('.html'))
        .map((file) => join(source, file)),
      output: {
        ...SMALL,
        codeSplitting: { groups: SHARED },
      },
    },
  },
});
