import type { DialogElement, InteractiveDialog } from '@/client/records';
import { isRecord } from '@/platform/common';

// Integrations write these forms, and nobody checks them on their way. Whoever draws one may rely on its members.

type Fields = Record<string, unknown>;

const recordsOf = (value: unknown): Fields[] => (Array.isArray(value) ? value.filter(isRecord) : []);
const isPlain = (value: unknown) => ['string', 'number', 'boolean'].includes(typeof value);
const textOf = (value: unknown): string => (isPlain(value) ? String(value) : '');
/** What is missing stays so. */
const ifText = (value: unknown): string | undefined => (isPlain(value) ? String(value) : undefined);
const ifNumber = (value: unknown): number | undefined => (typeof value === 'number' ? value : undefined);

const completeElement = (element: Fields): DialogElement => ({
  display_name: textOf(element.display_name),
  name: textOf(element.name),
  type: textOf(element.type),
  subtype: ifText(element.subtype),
  default: ifText(element.default),
  placeholder: ifText(element.placeholder),
  help_text: ifText(element.help_text),
  optional: element.optional === true,
  min_length: ifNumber(element.min_length),
  max_length: ifNumber(element.max_length),
  data_source: ifText(element.data_source),
  options: recordsOf(element.options).map(({ text, value }) => ({ text: textOf(text), value: textOf(value) })),
});

/** The dialog with all that dialogs have, or null for what is none. */
export function completeDialog(sent: unknown): InteractiveDialog | null {
  if (!isRecord(sent) || !isRecord(sent.dialog)) return null;
  const { dialog } = sent;
  return {
    trigger_id: textOf(sent.trigger_id),
    url: textOf(sent.url),
    dialog: {
      callback_id: textOf(dialog.callback_id),
      elements: recordsOf(dialog.elements).map(completeElement),
      title: textOf(dialog.title),
      introduction_text: textOf(dialog.introduction_text),
      icon_url: textOf(dialog.icon_url),
      submit_label: textOf(dialog.submit_label),
      notify_on_cancel: dialog.notify_on_cancel === true,
      state: textOf(dialog.state),
    },
  };
}
