export * from '@/entities/users/changes';
export * from '@/entities/users/profiles';
export * from '@/entities/users/sign-in';
export * from '@/entities/users/statuses';
