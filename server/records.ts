import { createHash } from 'node:crypto';
import { General } from '@/client/constants/general';
import type { ChannelMembership, ChannelRecord, UserRecord } from '@/client/records';
import { newId } from './ids';
import type { World } from './world';

export function makeUser(world: World, fields: Partial<UserRecord> & Pick<UserRecord, 'username'>): UserRecord {
  const now = world.now();
  const { username } = fields;
  return {
    id: newId(),
    email: '',
    company_email: '',
    nickname: '',
    first_name: '',
    last_name: '',
    position: '',
    roles: General.SYSTEM_USER_ROLE,
    locale: 'en',
    timezone: { useAutomaticTimezone: 'true', automaticTimezone: 'UTC', manualTimezone: '' },
    notify_props: {
      channel: 'true',
      comments: 'any',
      desktop: 'all',
      desktop_sound: 'true',
      email: 'true',
      mention_keys: `${username},@${username}`,
      push: 'all',
      push_status: 'online',
      first_name: fields.first_name ? 'true' : 'false',
    },
    props: {},
    create_at: now,
    update_at: now,
    delete_at: 0,
    last_picture_update: 0,
    picture_path: '',
    mfa_active: false,
    is_bot: false,
    is_verified: false,
    is_unknown_domain: false,
    terms_of_service_id: '',
    terms_of_service_create_at: 0,
    ...fields,
  };
}

export function makeChannel(
  world: World,
  fields: Partial<ChannelRecord> & Pick<ChannelRecord, 'type' | 'name'>,
): ChannelRecord {
  const now = world.now();
  const channel: ChannelRecord = {
    id: newId(),
    team_id: '',
    display_name: '',
    header: '',
    purpose: '',
    description: fields.purpose ?? '',
    tags: '',
    creator_id: '',
    create_at: now,
    update_at: now,
    delete_at: 0,
    last_post_at: 0,
    total_msg_count: 0,
    image: '',
    password_protected: false,
    scheme_id: '',
    ...fields,
  };
  world.channels.set(channel.id, channel);
  return channel;
}

/** A conversation is named by its people, so that the same people always find the same one. */
export function conversationName(type: string, ids: string[]): string {
  const sorted = [...ids].sort();
  return type === General.DM_CHANNEL ? sorted.join('__') : createHash('sha1').update(sorted.join()).digest('hex');
}

export function addMember(
  world: World,
  channel: ChannelRecord,
  userId: string,
  fields: Partial<ChannelMembership> = {},
): ChannelMembership {
  const now = world.now();
  const member: ChannelMembership = {
    channel_id: channel.id,
    user_id: userId,
    roles: General.CHANNEL_USER_ROLE,
    msg_count: channel.total_msg_count,
    mention_count: 0,
    last_viewed_at: now,
    last_update_at: now,
    notify_props: { desktop: 'default', mark_unread: 'all', ignore_channel_mentions: 'default' },
    scheme_user: true,
    scheme_admin: false,
    ...fields,
  };
  world.membersOf(channel.id).set(userId, member);
  return member;
}
