import type { PostRecord } from '@/client/records';

/** Posts of integrations say so in their props, with a text for a flag. */
export const isMadeByWebhook = (post: PostRecord): boolean => post.props?.from_webhook === 'true';
