import { existsSync, readdirSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import vue from '@vitejs/plugin-vue';
import { defineConfig } from 'vite';
import { packTexts } from './tools/packTexts.ts';

const here = (path: string): string => fileURLToPath(new URL(path, import.meta.url));
const source = here('src');
/** Files that are served and built as they are. */
const PICTURES = here('src/public');

export const alias = { '@phone': here('src'), '@edit': here('src/static/edit'), '@tests': here('tests') };

/** Whether the page server answers an address itself; all others belong to the back end. */
function isPageAddress(url: string): boolean {
  const { pathname, searchParams } = new URL(url, 'http://localhost');
  if (pathname === '/') return !searchParams.has('url');
  const path = decodeURIComponent(pathname);
  const files = [join(source, path), join(PICTURES, path), join(source, `${path}.html`)];
  return /^\/(@|__|node_modules\/)/.test(path) || files.some((file) => existsSync(file));
}

export default defineConfig({
  // A page's address is its path below src, in development and in the build.
  root: source,
  plugins: [vue(), packTexts()],
  resolve: { alias },
  server: {
    proxy: {
      '^/': {
        target: process.env.BACKEND,
        bypass: ({ url = '/' }) => (isPageAddress(url) ? url : undefined),
      },
    },
  },
  build: {
    outDir: here('dist'),
    emptyOutDir: true,
    rolldownOptions: {
      input: readdirSync(source, { recursive: true, encoding: 'utf8' })
        .filter((file) => file.endsWith('.html'))
        .map((file) => join(source, file)),
      // Records are cloned and rebuilt by the name of their class.
      output: { keepNames: true },
    },
  },
});
