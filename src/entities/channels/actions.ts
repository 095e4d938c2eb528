// The actions of channels: what asks for them, what changes them and what says that they have been read.

export * from '@/entities/channels/changes';
export * from '@/entities/channels/loading';
export * from '@/entities/channels/read-state';
export * from '@/entities/channels/received';
