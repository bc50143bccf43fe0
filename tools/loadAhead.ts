import type { Plugin } from 'vite';

interface Wish {
  /** Address of the page. */
  readonly page: string;
  /** How the hash of its address begins when it will need the modules. */
  readonly hash: string;
  /** The ends of the paths of modules that are imported only when the first scripts have run. */
  readonly modules: readonly string[];
}

/**
 * Lets a built page load later scripts together with its first ones: on a phone, each trip to the server between them
 * takes time.
 */
export function loadAhead({ page, hash, modules }: Wish): Plugin {
  return {
    name: 'load-ahead',
    apply: 'build',
    transformIndexHtml: {
      order: 'post',
      handler(_html, { path, bundle = {}, chunk: first }) {
        if (path !== page) return [];
        const chunks = Object.values(bundle).filter((file) => file.type === 'chunk');
        const files = new Set<string>();
        const add = (fileName: string): void => {
          if (files.has(fileName)) return;
          files.add(fileName);
          chunks.find((chunk) => chunk.fileName === fileName)?.imports.forEach(add);
        };
        add(first!.fileName);
        const linked = files.size; // by the page itself
        for (const module of modules) {
          const chunk = chunks.find(({ facadeModuleId }) => facadeModuleId?.endsWith(module));
          if (!chunk) throw new Error(`No script begins with ${module}`);
          add(chunk.fileName);
        }
        const addresses = [...files].slice(linked).map((file) => `/${file}`);
        const children = `
      if (location.hash.startsWith('${hash}'))
        for (const href of ${JSON.stringify(addresses)})
          document.head.append(Object.assign(document.createElement('link'), { rel: 'modulepreload', href }));
    `;
        // Unlike a plain script, a module waits for no style sheet.
        return [{ tag: 'script', attrs: { type: 'module', async: true }, children, injectTo: 'head' }];
      },
    },
  };
}
