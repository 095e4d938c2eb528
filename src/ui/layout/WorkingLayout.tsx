import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { KeyboardLayout } from '@/ui/layout/KeyboardLayout';
import { Loading } from '@/ui/placeholders/Loading';

type WorkingLayoutProps = { isWorking: boolean; children: ReactNode };

/** A page that makes way for a spinner while it works. It keeps its place and the focus, for the case that it fails. */
export function WorkingLayout({ isWorking, children }: WorkingLayoutProps) {
  const { textHighlighted } = useSelector(getTheme).colors;
  return (
    <KeyboardLayout>
      <View aria-busy={isWorking} style={[styles.page, isWorking && styles.behind]}>
        {children}
      </View>
      {isWorking && (
        <View style={StyleSheet.absoluteFill}>
          <Loading color={textHighlighted} />
        </View>
      )}
    </KeyboardLayout>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  behind: { opacity: 0 },
});
