import { useState } from 'react';
import { useSelector } from 'react-redux';
import type { ThunkResult } from '@/client/actions/types';
import type { UserRecord } from '@/client/records';
import { useOneTask } from '@/common/useOneTask';
import { getTheme } from '@/entities/preferences/selectors';
import type { MessageId } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';
import { dismiss } from '@/platform/keyboard';
import { useClose } from '@/platform/navigation';
import { notePlace } from '@/shell/navigation/place';
import { BackgroundContainer } from '@/ui/forms/BackgroundContainer';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { WorkingLayout } from '@/ui/layout/WorkingLayout';
import { createProfilesSections, loadingText } from '@/ui/lists/profile-sections';
import { SearchableList } from '@/ui/lists/SearchableList';
import { UserListRow } from '@/ui/lists/UserListRow';
import type { PagedSearch } from '@/ui/lists/usePagedSearch';
import { useTopBarButtons } from '@/ui/screens/useTopBarButtons';
import { useNavigatorStyles } from '@/ui/theme/theme';

type MemberPickerProps = {
  componentId: string;
  list: PagedSearch<UserRecord>;
  button: { id: string; text: MessageId };
  /** The title of its questions and notices. */
  title: MessageId;
  /** Says that somebody has to be chosen first. */
  nobodyText: MessageId;
  /** Asked before it is done. */
  question?: MessageId;
  /** Without the right to choose, the list is only read. */
  canChoose?: boolean;
  isChoosable?: (user: UserRecord) => boolean;
  /** Answers how it went with each of them. */
  submit: (userIds: string[]) => Promise<readonly ThunkResult[]>;
};

/** People of whom some are chosen, for something that is then done with all of them. */
export function MemberPicker(props: MemberPickerProps) {
  const { componentId, list, button, title, nobodyText, question, canChoose = true, isChoosable, submit } = props;
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const [isRunning, run] = useOneTask();
  const close = useClose();
  const [wasTouched, setTouched] = useState(false);
  const [done, setDone] = useState<ReadonlySet<string>>(new Set());
  useNavigatorStyles(componentId, theme);

  const carryOut = () =>
    run(async () => {
      dismiss();
      const place = notePlace();
      const users = [...list.chosen.values()];
      const results = await submit(users.map(({ id }) => id));
      const failure = results.find(({ error }) => error)?.error;
      if (!failure) {
        close();
        return;
      }
      // Only those who were refused are left to be tried again.
      const finished = users.filter((_, index) => results[index] && !results[index].error);
      setDone(new Set([...done, ...finished.map(({ id }) => id)]));
      finished.forEach(list.toggle);
      place.tell(intl, failure, { id: 'mobile.request.invalid_response' });
    });

  const handlePress = () => {
    const say = (id: MessageId) => intl.formatMessage({ id });
    if (!list.chosen.size) alert(say(title), say(nobodyText));
    else if (!question) void carryOut();
    else {
      alert(say(title), say(question), [
        { text: say('mobile.channel_list.alertNo'), style: 'cancel' },
        { text: say('mobile.channel_list.alertYes'), onPress: () => void carryOut() },
      ]);
    }
  };

  useTopBarButtons(componentId, {
    right: canChoose
      ? {
          id: button.id,
          text: intl.formatMessage({ id: button.text }),
          color: theme.colors.textHighlighted,
          enabled: wasTouched && !isRunning,
          onPress: handlePress,
        }
      : undefined,
  });

  const handleSelectProfile = (_: string, user: UserRecord) => {
    setTouched(true);
    list.toggle(user);
  };

  return (
    <BackgroundContainer>
      <ThemedStatusBar />
      <WorkingLayout isWorking={isRunning}>
        <SearchableList<UserRecord>
          list={done.size ? { ...list, rows: list.rows.filter(({ id }) => !done.has(id)) } : list}
          toSections={createProfilesSections}
          loadingText={loadingText}
          selectable={canChoose}
          onRowPress={handleSelectProfile}
          renderItem={(row) => (
            <UserListRow {...row} enabled={canChoose && (isChoosable === undefined || isChoosable(row.item))} />
          )}
        />
      </WorkingLayout>
    </BackgroundContainer>
  );
}
