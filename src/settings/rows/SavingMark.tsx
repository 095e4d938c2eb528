import { useEffect, useState } from 'react';
import { ActivityIndicator } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';

/** Most answers are there sooner, and a spinner that only flashes up would be in the way. */
const NOTICEABLE = 400;

/** Shows that a change is still on its way to the server. */
export function SavingMark({ isSaving }: { isSaving: boolean }) {
  const { textHighlighted } = useSelector(getTheme).colors;
  const [isSlow, setIsSlow] = useState(false);
  useEffect(() => {
    if (!isSaving) return;
    const timer = setTimeout(() => setIsSlow(true), NOTICEABLE);
    return () => {
      clearTimeout(timer);
      setIsSlow(false);
    };
  }, [isSaving]);
  return isSaving && isSlow ? <ActivityIndicator size="small" color={textHighlighted} testID="saving" /> : null;
}
