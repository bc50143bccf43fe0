declare const DEMO: { files: Record<string, string> };

/** Stands for the demo store's own module, which a browser can't build: the bench hands its records over. */
export function buildDemoStore(): object {
  const { files, ...tables } = DEMO;
  const bodies = Object.entries(files).map(([path, text]) => [path, { body: new TextEncoder().encode(text) }] as const);
  return { ...tables, files: new Map(bodies) };
}
