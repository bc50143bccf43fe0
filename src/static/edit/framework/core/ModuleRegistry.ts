// A registered class takes any arguments.
export type AnyClass = abstract new (...args: any[]) => object;

/** Short forms of source folders, as module paths are written. */
const ALIASES: readonly [string, string][] = [
  ['@dw/', './src/frame/dw/'],
  ['@cv/', './src/frame/cv/'],
  ['@cverp/', './src/frame/cverp/'],
  ['@rest/', './src/frame/rest/'],
  ['@korvex/', './src/frame/korvex/'],
  ['@comm/', './src/comm/'],
  ['@src/', './src/'],
];

/** The library's classes by name. Start-up registers them; loading a module registers nothing. */
export class ModuleRegistry {
  private static readonly classes = new Map<string, AnyClass>();
  private static readonly modules = new Map<string, AnyClass>();

  /** Makes classes known under the names their objects report. */
  static registerClasses(...types: AnyClass[]): void {
    for (const type of types) ModuleRegistry.classes.set(type.name, type);
  }

  static getClass(name: string): AnyClass | undefined {
    return ModuleRegistry.classes.get(name);
  }

  static getFullPath(path: string): string {
    return ALIASES.reduce((full, [alias, folder]) => full.replace(alias, folder), path.replace(/\.(ts|js|vue)$/, ''));
  }

  static register(path: string, type: AnyClass): void {
    ModuleRegistry.modules.set(ModuleRegistry.getFullPath(path), type);
  }

  static registerList(entries: readonly { path: string; key: string }[], exports: Record<string, AnyClass>): void {
    for (const { path, key } of entries) if (exports[key]) ModuleRegistry.register(path, exports[key]);
  }

  static fetch(path: string): AnyClass | undefined {
    const full = ModuleRegistry.getFullPath(path);
    return ModuleRegistry.modules.get(full) ?? ModuleRegistry.getClass(full.slice(full.lastIndexOf('/') + 1));
  }

  /** Nothing to show: builds carry no table of source modules. */
  static showModules(): void {}
}
