import { useSelector } from 'react-redux';
import type { Typed } from '@/composer/suggestions/section';
import { ALL_SEARCH_FLAGS_REGEX, complete, DATE_MENTION_SEARCH_REGEX } from '@/composer/suggestions/triggers';
import { getTheme } from '@/entities/preferences/selectors';
import type { MessageId } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { CalendarList } from '@/platform/widgets/CalendarList';
import { useToday } from '@/ui/dates/useToday';
import { changeOpacity } from '@/ui/theme/theme';

/** A calendar for the day that a search is limited to. */
export function DateSuggestion({ value, cursor, before, write }: Typed) {
  const { colors } = useSelector(getTheme);
  const intl = useIntl();
  const today = new Date(useToday());
  const list = (id: MessageId) => intl.formatMessage({ id }).split(',');

  function choose(day: string): void {
    const flag = before.match(ALL_SEARCH_FLAGS_REGEX)?.at(-1) ?? '';
    write(complete(value, cursor, DATE_MENTION_SEARCH_REGEX, `${flag} ${day} `));
  }
  return (
    <CalendarList
      names={{
        months: list('mobile.calendar.monthNames'),
        monthsShort: list('mobile.calendar.monthNamesShort'),
        days: list('mobile.calendar.dayNames'),
        daysShort: list('mobile.calendar.dayNamesShort'),
      }}
      pastMonths={24}
      futureMonths={0}
      today={today}
      onDayPress={({ dateString }) => choose(dateString)}
      theme={{
        backgroundColor: colors.layoutTop,
        textColor: colors.textHighlighted,
        headerColor: colors.textHighlighted,
        dayNameColor: changeOpacity(colors.textHighlighted, 0.25),
        todayColor: colors.absoluteLight,
        todayBackgroundColor: colors.secondaryMain,
      }}
    />
  );
}
