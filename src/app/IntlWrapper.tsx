import { type ReactNode, useLayoutEffect } from 'react';
import { useSelector } from 'react-redux';
import { Client4 } from '@/client/client4';
import { getTheme } from '@/entities/preferences/selectors';
import { IntlProvider } from '@/i18n/IntlProvider';
import { setAppearance } from '@/platform/appearance';
import { setLanguage } from '@/platform/text';
import { getCurrentLocale } from '@/shell/device/locale';

/**
 * Gives a screen the texts of the person's language and asks the server for its texts in the same. What the browser
 * draws around it has the colours of the person's theme.
 */
export function IntlWrapper({ children }: { children: ReactNode }) {
  const locale = useSelector(getCurrentLocale);
  // Before the effects of the screen, which may send the first requests.
  useLayoutEffect(() => {
    Client4.setAcceptLanguage(locale);
    setLanguage(locale);
  }, [locale]);
  const { type } = useSelector(getTheme);
  useLayoutEffect(() => setAppearance(type), [type]);
  return <IntlProvider locale={locale}>{children}</IntlProvider>;
}
