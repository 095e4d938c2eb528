// All actions of channels but those that say what has been read, which stand in read-state.ts.

export * from '@/entities/channels/changes';
export * from '@/entities/channels/loading';
export * from '@/entities/channels/received';
