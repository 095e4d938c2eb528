import { useEffect, useState } from 'react';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { FormattedText } from '@/ui/FormattedText';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';

const WAIT = 30;

/** Has the code sent again, half a minute after the last time at the earliest. Answers whether it went out. */
export function ResendLink({ resend }: { resend: () => Promise<boolean> }) {
  const theme = useSelector(getTheme);
  const { textWithLink, textButtonPrimary } = globalStylesWithTheme(theme);
  const [countDownTimer, setCountDownTimer] = useState(WAIT);
  const isWaiting = countDownTimer > 0;

  useEffect(() => {
    if (!isWaiting) return;
    const timer = setInterval(() => setCountDownTimer((seconds) => seconds - 1), 1000);
    return () => clearInterval(timer);
  }, [isWaiting]);

  const resendGetCode = async () => {
    setCountDownTimer(WAIT);
    if (!(await resend())) setCountDownTimer(0);
  };

  const link = (
    <FormattedText
      id="mobile.routes.register.verify.resend"
      values={{ second: isWaiting ? `(${countDownTimer})` : '' }}
      accessibilityRole="link"
      aria-disabled={isWaiting}
      onPress={isWaiting ? undefined : resendGetCode}
      style={[textButtonPrimary, isWaiting && { color: theme.colors.textDisabled }]}
    />
  );
  return (
    <FormattedText
      id="mobile.routes.register.verify.no.email"
      values={{ resend: link }}
      style={[textWithLink, { margin: 8 }]}
    />
  );
}
