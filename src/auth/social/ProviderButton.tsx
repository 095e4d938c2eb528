import type { ReactNode } from 'react';
import { ActivityIndicator, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { Column } from '@/ui/kit/Column';
import { GlobalStyles, globalStylesWithTheme } from '@/ui/styles/global-styles';
import { Touchable } from '@/ui/touch/Touchable';

type ProviderButtonProps = {
  /** The provider's name. */
  label: string;
  isSigninInProgress: boolean;
  onPress: () => void;
  children: ReactNode;
};

export function ProviderButton({ label, isSigninInProgress, onPress, children }: ProviderButtonProps) {
  const theme = useSelector(getTheme);
  const { oauthButton, oauthButtonDisabled } = globalStylesWithTheme(theme);
  return (
    <View style={GlobalStyles.oauthButtonContainer}>
      <Touchable
        accessibilityLabel={label}
        aria-busy={isSigninInProgress}
        disabled={isSigninInProgress}
        onPress={onPress}
        style={isSigninInProgress ? oauthButtonDisabled : oauthButton}
      >
        <Column narrow>
          {isSigninInProgress ? <ActivityIndicator size="small" color={theme.colors.textMuted} /> : children}
        </Column>
      </Touchable>
    </View>
  );
}
