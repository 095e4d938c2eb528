// Their names are the keys with a capital letter.
const CAPITALIZED =
  'bash clojure d dart delphi diff django dockerfile elixir erlang fortran go groovy handlebars haskell haxe java julia ' +
  'kotlin less lisp lua makefile markdown matlab perl puppet python r ruby rust scala scheme smalltalk swift verilog';

const NAMES = {
  actionscript: 'ActionScript',
  applescript: 'AppleScript',
  coffeescript: 'CoffeeScript',
  cpp: 'C++',
  cs: 'C#',
  css: 'CSS',
  fsharp: 'F#',
  gcode: 'G-code',
  html: 'HTML',
  javascript: 'JavaScript',
  json: 'JSON',
  latex: 'LaTeX',
  objectivec: 'Objective-C',
  ocaml: 'OCaml',
  php: 'PHP',
  powershell: 'PowerShell',
  scss: 'SCSS',
  sql: 'SQL',
  tex: 'TeX',
  vbnet: 'VB.NET',
  vbscript: 'VBScript',
  xml: 'XML',
  yaml: 'YAML',
};

// A map, since the keys come from messages.
const languages = new Map([
  ...CAPITALIZED.split(' ').map((key): [string, string] => [key, key.charAt(0).toUpperCase() + key.slice(1)]),
  ...Object.entries(NAMES),
]);

/** What a code block's label says; empty for a language that is not known. */
export const getDisplayNameForLanguage = (language: string): string => languages.get(language.toLowerCase()) ?? '';
