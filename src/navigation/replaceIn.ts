/**
 * Puts functions of ours in place of a package's, for all who call them through its module. `replacements` gets a copy
 * of the module with the package's own: the bundler reads a function anew at each use, and would find ours.
 */
export function replaceIn<Module extends object>(
  module: Module,
  replacements: (own: Module) => Partial<Module>,
): void {
  Object.assign(module, replacements({ ...module }));
}
