import { useState } from 'react';
import { PanResponder, Pressable, StyleSheet, View } from 'react-native';
import { Text } from '../text';
import { addMonths, monthWeeks, toDateString } from './calendar';
import type { CalendarListProps } from './types';

const SWIPE = 40;

export function CalendarList(props: CalendarListProps) {
  const { names, pastMonths, futureMonths, today, theme = {}, onDayPress, style } = props;
  const [offset, setOffset] = useState(0);
  const move = (step: number) => setOffset((current) => Math.min(futureMonths, Math.max(-pastMonths, current + step)));
  const [responder] = useState(() =>
    PanResponder.create({
      onMoveShouldSetPanResponder: (_, { dx, dy }) => Math.abs(dx) > 10 && Math.abs(dx) > Math.abs(dy),
      onPanResponderRelease: (_, { dx }) => {
        if (Math.abs(dx) > SWIPE) move(dx < 0 ? 1 : -1);
      },
    }),
  );
  const { year, month } = addMonths(today, offset);
  const now = toDateString(today.getFullYear(), today.getMonth(), today.getDate());
  const { textColor = '#000', headerColor = textColor, dayNameColor = textColor } = theme;

  function arrow(step: 1 | -1) {
    const end = step > 0 ? futureMonths : -pastMonths;
    const target = addMonths(today, offset + step);
    return (
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`${names.months[target.month]} ${target.year}`}
        disabled={offset === end}
        onPress={() => move(step)}
        style={[styles.arrow, offset === end && styles.ended]}
      >
        <Text style={{ fontSize: 20, color: headerColor }}>{step > 0 ? '›' : '‹'}</Text>
      </Pressable>
    );
  }

  return (
    <View style={[styles.calendar, { backgroundColor: theme.backgroundColor }, style]} {...responder.panHandlers}>
      <View style={styles.header}>
        {arrow(-1)}
        <Text style={{ fontSize: 16, color: headerColor }}>{`${names.months[month]} ${year}`}</Text>
        {arrow(1)}
      </View>
      <View style={styles.week}>
        {names.daysShort.map((name) => (
          <Text key={name} style={[styles.dayName, { color: dayNameColor }]}>
            {name}
          </Text>
        ))}
      </View>
      {monthWeeks(year, month).map((week) => (
        <View key={week.find((day) => day !== null)} style={styles.week}>
          {week.map((day, place) => {
            if (day === null) {
              return <View key={`empty${place}`} style={styles.day} />;
            }
            const dateString = toDateString(year, month, day);
            const isToday = dateString === now;
            return (
              <Pressable
                key={day}
                testID={`day-${dateString}`}
                accessibilityRole="button"
                onPress={() => onDayPress({ dateString })}
                style={styles.day}
              >
                <View style={[styles.circle, isToday && { backgroundColor: theme.todayBackgroundColor }]}>
                  <Text style={{ fontSize: 14, color: isToday ? (theme.todayColor ?? textColor) : textColor }}>
                    {String(day)}
                  </Text>
                </View>
              </Pressable>
            );
          })}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  calendar: { paddingHorizontal: 8 },
  header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  arrow: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  ended: { opacity: 0.2 },
  week: { flexDirection: 'row' },
  dayName: { flex: 1, textAlign: 'center', fontSize: 12 },
  day: { flex: 1, height: 36, alignItems: 'center', justifyContent: 'center' },
  circle: { width: 24, height: 24, borderRadius: 12, alignItems: 'center', justifyContent: 'center' },
});
