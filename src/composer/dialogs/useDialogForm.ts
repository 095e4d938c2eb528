import { useEffect, useRef, useState } from 'react';
import { useDispatch, useStore } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import type { DialogAnswer, DialogElement, Dict } from '@/client/records';
import { toError } from '@/common/errors';
import { useOneTask } from '@/common/useOneTask';
import { useSteady } from '@/common/useSteady';
import {
  checkDialogElementForError,
  checkIfErrorsMatchElements,
  type DialogValue,
} from '@/composer/dialogs/check-element';
import { submitInteractiveDialog } from '@/entities/integrations/actions';
import { getErrorText } from '@/i18n/errors';
import { useIntl } from '@/i18n/IntlProvider';
import type { StoreState } from '@/store/state';
import { useFormEnd } from '@/ui/screens/useFormEnd';

type Values = Dict<DialogValue>;
type Errors = Dict<string>;

const getDefaults = (elements: readonly DialogElement[]): Values =>
  Object.fromEntries(elements.map((element) => [element.name, element.default || null]));

/**
 * The dialog that was sent last, what has been filled in, and what is wrong with it. `onError` learns at which element,
 * unless it is the whole.
 */
export function useDialogForm(onError: (name?: string) => void) {
  const dispatch = useDispatch<Dispatch>();
  const store = useStore<StoreState>();
  const intl = useIntl();
  // Another one may come while this one is being filled in.
  const [sent] = useState(() => store.getState().entities.integrations.dialog);
  const elements = sent?.dialog.elements ?? [];
  const [defaults] = useState(() => getDefaults(elements));
  const [values, setValues] = useState(defaults);
  const [errors, setErrors] = useState<Errors>({});
  const [error, setError] = useState('');
  const [isSending, run] = useOneTask();
  const end = useFormEnd();
  const submitted = useRef(false);

  const target = { url: sent?.url ?? '', callback_id: sent?.dialog.callback_id ?? '', state: sent?.dialog.state ?? '' };

  function showErrors(next: Errors, whole = ''): void {
    setErrors(next);
    setError(whole);
    const first = elements.find(({ name }) => next[name])?.name;
    if (whole || first) onError(whole ? undefined : first);
  }

  function check(): Errors {
    const found = elements.map((element) => {
      const message = checkDialogElementForError(element, values[element.name]);
      return [element.name, message && intl.formatMessage(message, message.values)] as const;
    });
    return Object.fromEntries(found.flatMap(([name, text]) => (text ? [[name, text]] : [])));
  }

  function takeAnswer({ errors, error: whole }: DialogAnswer): void {
    const refused = errors ?? {};
    const isShownAtFields = checkIfErrorsMatchElements(refused, elements);
    // What belongs to no field was refused all the same.
    const text = whole || (isShownAtFields ? '' : (Object.values(refused)[0] ?? ''));
    if (isShownAtFields || text) {
      end(toError(text || Object.values(refused)[0]));
      showErrors(isShownAtFields ? refused : {}, text);
    } else end();
  }

  const submit = () =>
    run(async () => {
      const wrong = check();
      showErrors(wrong);
      if (Object.keys(wrong).length > 0) return;
      // Whoever closes it from now on has not cancelled it.
      submitted.current = true;
      const { data, error: failure } = await dispatch(submitInteractiveDialog({ ...target, submission: values }));
      if (failure) {
        submitted.current = false;
        end(failure);
        showErrors({}, getErrorText(intl, failure));
        return;
      }
      takeAnswer(data ?? {});
    });

  const cancel = useSteady(() => {
    if (!submitted.current && sent?.dialog.notify_on_cancel) {
      void dispatch(submitInteractiveDialog({ ...target, cancelled: true }));
    }
  });
  // There are several ways to close it, the phone's own button among them.
  useEffect(() => cancel, [cancel]);

  const change = (name: string, value: DialogValue) => setValues((current) => ({ ...current, [name]: value }));
  return {
    dialog: sent?.dialog,
    elements,
    values,
    isChanged: values !== defaults,
    errors,
    error,
    isSending,
    change,
    submit,
  };
}
