import { type ReactNode, useLayoutEffect } from 'react';
import { useSelector } from 'react-redux';
import { Client4 } from '@/client/client4';
import { IntlProvider } from '@/i18n/IntlProvider';
import { setLanguage } from '@/platform/text';
import { getCurrentLocale } from '@/shell/device/locale';

/** Gives a screen the texts of the person's language and asks the server for its texts in the same. */
export function IntlWrapper({ children }: { children: ReactNode }) {
  const locale = useSelector(getCurrentLocale);
  // Before the effects of the screen, which may send the first requests.
  useLayoutEffect(() => {
    Client4.setAcceptLanguage(locale);
    setLanguage(locale);
  }, [locale]);
  return <IntlProvider locale={locale}>{children}</IntlProvider>;
}
