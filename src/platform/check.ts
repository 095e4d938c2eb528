// Holds both files of every module against the module's interface: elsewhere tsc sees only the Android file.
// One line a module: Both<import('./device/types').DeviceModule, typeof import('./device'), typeof import('./device/index.web')>

export type Both<T, _A extends T, _B extends T> = T;

export type Modules = [
  // One line a module, in the order of their numbers.
];
