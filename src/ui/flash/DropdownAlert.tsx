import { useEffect } from 'react';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import type { MessageId } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { fetchEarly } from '@/platform/image';
import { DropdownBanner } from '@/platform/widgets/DropdownBanner';
import type { BannerType } from '@/platform/widgets/types';
import { AlertHelper } from '@/ui/flash/alert-helper';
import { isLightColor } from '@/ui/theme/colors';

const ICONS = {
  info: fetchEarly(require('../../../assets/images/flash_message_icon/info.png')),
  warn: fetchEarly(require('../../../assets/images/flash_message_icon/alert-triangle.png')),
  error: fetchEarly(require('../../../assets/images/flash_message_icon/alert-circle.png')),
  success: fetchEarly(require('../../../assets/images/flash_message_icon/checkmark-circle.png')),
};

const DARK_TEXT = '#262626';

export type DropdownAlertProps = {
  type?: BannerType;
  /** A ready text goes before the message of an id. */
  title?: string;
  titleId?: MessageId;
  message?: string;
  messageId?: MessageId;
};

/** A short notice over whatever screen is showing. Whoever opened it takes it away. */
export function DropdownAlert({ type = 'info', title, titleId, message, messageId }: DropdownAlertProps) {
  const { stateInfo, stateAlert, stateNegative, statePositive } = useSelector(getTheme).colors;
  const intl = useIntl();
  const toText = (text?: string, id?: MessageId) => text || (id ? intl.formatMessage({ id }) : '');
  const shownTitle = toText(title, titleId);
  const shownMessage = toText(message, messageId);

  const colors = { info: stateInfo, warn: stateAlert, error: stateNegative, success: statePositive };
  const text = { color: isLightColor(colors[type]) ? DARK_TEXT : '#fff' };

  useEffect(() => AlertHelper.show(type, shownTitle, shownMessage), [type, shownTitle, shownMessage]);

  return (
    <DropdownBanner
      ref={AlertHelper.setDropDown}
      colors={colors}
      titleStyle={text}
      messageStyle={text}
      icons={ICONS}
      closeInterval={5000}
    />
  );
}
