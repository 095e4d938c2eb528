import type { CommandRecord, DialogElement, Dict, InteractiveDialog } from '@/client/records';
import { ApiError, badRequest } from '../errors';
import type { Call } from '../http';
import { newId } from '../ids';
import { joinChannel } from '../people';
import { editPost, whisper } from '../posts/create';
import { canRead } from '../rights';
import { chooseStatus } from '../routes/users';
import { attachment, dialogs } from '../seed/texts';
import type { StoredPost } from '../world';

const command = (trigger: string, hint: string, description: string): CommandRecord => ({
  trigger,
  display_name: trigger,
  auto_complete: true,
  auto_complete_hint: hint,
  auto_complete_desc: description,
});

const BUILT_IN = [
  command('away', '', 'Set your status to away'),
  command('online', '', 'Set your status to online'),
  command('dnd', '', 'Ask not to be disturbed'),
  command('offline', '', 'Set your status to offline'),
  command('join', '~[channel]', 'Join a channel'),
];
const OWN = [
  command('form', '[what]', 'Order something'),
  command('confirm', '', 'Close the shop for today'),
  command('broken', '', 'Always fails'),
];

export const commandsOf = (teamId: string): CommandRecord[] => [
  ...BUILT_IN,
  ...OWN.map((own) => ({ ...own, id: `command${own.trigger}`.padEnd(26, 'x'), team_id: teamId })),
];

const options = ['One', 'Two', 'Three'].map((text) => ({ text, value: text.toLowerCase() }));

/** One field of every kind that a dialog can have. */
const ELEMENTS: DialogElement[] = [
  { display_name: 'What', name: 'what', type: 'text', placeholder: 'A chair', min_length: 2, max_length: 40 },
  { display_name: 'E-mail', name: 'email', type: 'text', subtype: 'email', help_text: 'We write when it is here.' },
  { display_name: 'How many', name: 'count', type: 'text', subtype: 'number', default: '1' },
  { display_name: 'Phone', name: 'phone', type: 'text', subtype: 'tel', optional: true },
  { display_name: 'Page', name: 'page', type: 'text', subtype: 'url', optional: true },
  { display_name: 'Secret word', name: 'secret', type: 'text', subtype: 'password', optional: true },
  { display_name: 'Why', name: 'why', type: 'textarea', optional: true, max_length: 500 },
  { display_name: 'Who helps', name: 'helper', type: 'select', data_source: 'users', optional: true },
  { display_name: 'Where to tell', name: 'channel', type: 'select', data_source: 'channels', optional: true },
  { display_name: 'Size', name: 'size', type: 'select', options, optional: true },
  { display_name: 'Colour', name: 'colour', type: 'radio', options, default: 'one' },
  { display_name: 'Hurry', name: 'hurry', type: 'bool', placeholder: 'I need it today', optional: true },
];

function openDialog({ me, address, emit }: Call, kind: 'form' | 'confirm'): { trigger_id: string } {
  const trigger_id = newId();
  const { title, submit } = dialogs[kind];
  const dialog: InteractiveDialog = {
    trigger_id,
    url: `${address}/pages/dialogs/${kind}`,
    dialog: {
      callback_id: kind,
      title,
      introduction_text: kind === 'form' ? dialogs.form.introduction : '',
      icon_url: '',
      elements: kind === 'form' ? ELEMENTS : null,
      submit_label: submit,
      notify_on_cancel: true,
      state: kind,
    },
  };
  emit({ event: 'open_dialog', data: { dialog }, broadcast: { user_id: me.id }, to: [me.id] });
  return { trigger_id };
}

export function submitDialog({ body }: Call) {
  if (body.flag('cancelled')) return {};
  const values = Object.entries(body.record('submission'));
  const refused = values.filter(([, value]) => value === 'no@post.example');
  if (refused.length > 0) return { errors: Object.fromEntries(refused.map(([name]) => [name, dialogs.refusedField])) };
  return values.some(([, value]) => value === 'refuse') ? { error: dialogs.refusedWhole } : {};
}

export function execute(call: Call) {
  const { world, me, body } = call;
  const [trigger = '', argument = ''] = body.text('command').trim().split(/\s+/);
  const name = trigger.replace(/^\//, '');
  if (['away', 'online', 'dnd', 'offline'].includes(name)) {
    chooseStatus(call, me.id, name);
    return {};
  }
  if (name === 'join') {
    const channel = world.channelNamed(body.text('team_id'), argument.replace(/^~/, ''));
    if (!channel || channel.delete_at > 0 || !canRead(world, channel, me))
      throw badRequest('There is no such channel to join.');
    joinChannel(call, channel, me);
    return {};
  }
  if (name === 'form' || name === 'confirm') return openDialog(call, name);
  if (name === 'broken') throw new ApiError(500, 'local.command_failed', 'The command has failed.');
  throw new ApiError(404, 'local.command', `There is no command "/${name}".`);
}

/** The buttons and menus of the seeded attachment. */
export function runAction(call: Call, post: StoredPost, action: string): Dict<unknown> | undefined {
  const { world, me, body } = call;
  const offered = JSON.stringify(post.props.attachments ?? []).includes(`"id":${JSON.stringify(action)}`);
  if (!offered) return undefined;
  if (action === 'form') return openDialog(call, 'form');
  if (action === 'approve') {
    post.props = { ...post.props, attachments: [{ color: 'good', text: attachment.approved }] };
    editPost(world, post, call.emit);
    return {};
  }
  const picked = body.text('selected_option');
  const user = world.users.get(picked)?.username;
  const channel = world.channels.get(picked)?.display_name;
  whisper(world, post.channel_id, me.id, attachment.picked(user ?? channel ?? picked), call.emit);
  return {};
}
