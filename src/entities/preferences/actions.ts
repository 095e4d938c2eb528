export * from '@/entities/preferences/saving';
