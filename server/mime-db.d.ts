declare module 'mime-db' {
  const types: Record<string, { extensions?: string[] }>;
  export default types;
}
