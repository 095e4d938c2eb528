import type { Dict, PostRecord } from '@/client/records';
import { isRecord } from '@/platform/common';
import type { MenuOption } from '@/store/state';

export type AttachmentField = { title: string; value: string; short: boolean };

export type AttachmentActionRecord = {
  id: string;
  name: string;
  /** "select" for a menu, anything else for a button. */
  type: string;
  /** "users" or "channels" for a menu without options of its own. */
  data_source?: string;
  options?: MenuOption[];
  /** The value of the option that shows before one is chosen. */
  default_option?: string;
  cookie: string;
  disabled: boolean;
};

/** What an integration puts below a message. Texts that it leaves out are empty. */
export type MessageAttachmentRecord = {
  color: string;
  pretext: string;
  author_name: string;
  author_icon: string;
  author_link: string;
  title: string;
  title_link: string;
  thumb_url: string;
  text: string;
  fields: AttachmentField[];
  footer: string;
  footer_icon: string;
  actions: AttachmentActionRecord[];
  image_url: string;
};

// Integrations write what they like, so each member is looked at here, once, and may be relied on afterwards.

const records = (value: unknown): Dict<unknown>[] => (Array.isArray(value) ? value.filter(isRecord) : []);
const text = (value: unknown): string => (typeof value === 'string' || typeof value === 'number' ? String(value) : '');

const readOption = (option: Dict<unknown>): MenuOption => ({ text: text(option.text), value: text(option.value) });

const readAction = (action: Dict<unknown>): AttachmentActionRecord => ({
  id: text(action.id),
  name: text(action.name),
  type: text(action.type),
  data_source: text(action.data_source) || undefined,
  options: Array.isArray(action.options) ? records(action.options).map(readOption) : undefined,
  default_option: text(action.default_option) || undefined,
  cookie: text(action.cookie),
  disabled: action.disabled === true,
});

const readField = ({ title, value, short }: Dict<unknown>): AttachmentField => ({
  title: text(title),
  value: text(value),
  short: short === true,
});

const readAttachment = (attachment: Dict<unknown>): MessageAttachmentRecord => ({
  color: text(attachment.color),
  pretext: text(attachment.pretext),
  author_name: text(attachment.author_name),
  author_icon: text(attachment.author_icon),
  author_link: text(attachment.author_link),
  title: text(attachment.title),
  title_link: text(attachment.title_link),
  thumb_url: text(attachment.thumb_url),
  text: text(attachment.text),
  fields: records(attachment.fields).map(readField),
  footer: text(attachment.footer),
  footer_icon: text(attachment.footer_icon),
  // Without a name nothing could be read on it, and without an id the server could not be told.
  actions: records(attachment.actions)
    .map(readAction)
    .filter(({ id, name }) => id && name),
  image_url: text(attachment.image_url),
});

export const readAttachments = (props: PostRecord['props'] | undefined): MessageAttachmentRecord[] =>
  records(props?.attachments).map(readAttachment);
