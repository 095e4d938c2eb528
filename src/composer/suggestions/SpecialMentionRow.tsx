import { memo } from 'react';
import { useSelector } from 'react-redux';
import { RowTexts } from '@/composer/suggestions/RowTexts';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { AppIcon } from '@/ui/icons/AppIcon';

const MESSAGES = {
  all: 'suggestion.mention.all',
  channel: 'suggestion.mention.channel',
  here: 'suggestion.mention.here',
} as const;

/** Words that mention many at once. */
export const specialMentions = ['all', 'channel', 'here'] as const;

export const SpecialMentionRow = memo(function SpecialMentionRow({ id }: { id: string }) {
  const intl = useIntl();
  const { textHighlighted } = useSelector(getTheme).colors;
  const handle = specialMentions.find((known) => known === id);
  if (!handle) return null;
  return (
    <RowTexts
      picture={
        <AppIcon
          type="fontawesome"
          name="users"
          size={16}
          style={{ color: textHighlighted, width: 38, textAlign: 'center' }}
        />
      }
      name={`@${handle}`}
      more={intl.formatMessage({ id: MESSAGES[handle] })}
    />
  );
});
