// The actions of channels: what asks for them and what changes them.

export * from '@/entities/channels/changes';
export * from '@/entities/channels/loading';
export * from '@/entities/channels/received';
