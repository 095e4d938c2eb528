import { useRef } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { General } from '@/client/constants/general';
import { usePreventDoubleTap } from '@/common/timing';
import { AppConfig } from '@/config';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { openOutside } from '@/shell/links/web-page';
import { goToScreen } from '@/shell/navigation/navigation';
import { FormattedText } from '@/ui/FormattedText';
import { FormTextInput, type FormTextInputHandle } from '@/ui/forms/FormTextInput';
import { globalStylesWithTheme } from '@/ui/styles/global-styles';

const { DESCRIPTION_MIN_LENGTH: MIN, DESCRIPTION_MAX_LENGTH: MAX } = General.COMPANY_REVIEW;

export type ReviewTexts = { title: string; description: string };

/** Blanks and empty lines around a text say nothing. */
const countLetters = ({ description }: ReviewTexts): number => description.trim().length;
const isLongEnough = (review: ReviewTexts): boolean => countLetters(review) >= MIN;

export const isReviewComplete = (review: ReviewTexts): boolean =>
  review.title !== '' && isLongEnough(review) && review.description.length <= MAX;

type CompanyReviewFormProps = {
  review: ReviewTexts;
  onEditingInput: (review: ReviewTexts) => void;
  onSubmitEdit: () => void;
};

/** Title and text of a review. */
export function CompanyReviewForm({ review, onEditingInput, onSubmitEdit }: CompanyReviewFormProps) {
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const { headerV3, tip } = globalStylesWithTheme(theme);
  const { stateInfo, stateNegative, textDisabled } = theme.colors;
  const descriptionField = useRef<FormTextInputHandle>(null);
  const length = countLetters(review);

  // Where the build names no such page, the sentence stays without a link.
  const url = AppConfig.PrivacyPolicyLink;
  const showGuideline = usePreventDoubleTap(() => {
    if (!openOutside(url)) void goToScreen('Webview', intl.formatMessage({ id: 'mobile.privacy_link' }), { url });
  });
  const guideline = url ? (
    <FormattedText
      id="mobile.review.community_guideline"
      accessibilityRole="link"
      onPress={showGuideline}
      style={{ color: stateInfo }}
    />
  ) : (
    intl.formatMessage({ id: 'mobile.review.community_guideline' })
  );

  return (
    <View style={{ gap: 8 }}>
      <FormattedText
        id="company.review.title"
        accessibilityRole="header"
        style={[headerV3, { paddingHorizontal: 8 }]}
      />
      <FormattedText id="mobile.review.tip" values={{ guideline }} style={[tip, { paddingHorizontal: 8 }]} />
      <FormTextInput
        testID="review-title"
        placeholder={intl.formatMessage({ id: 'company.review.text_input.title' })}
        autoCapitalize="sentences"
        returnKeyType="next"
        onSubmitEditing={() => descriptionField.current?.focus()}
        defaultValue={review.title}
        onChangeText={(title) => onEditingInput({ ...review, title })}
      />
      <FormTextInput
        inputRef={descriptionField}
        testID="review-description"
        placeholder={intl.formatMessage({ id: 'company.review.text_input.description' })}
        autoCapitalize="sentences"
        multiline
        maxLength={MAX}
        returnKeyType="go"
        submitBehavior="submit"
        containerStyle={{ minHeight: 112 }}
        inputStyle={{ textAlignVertical: 'top' }}
        onSubmitEditing={() => isLongEnough(review) && onSubmitEdit()}
        defaultValue={review.description}
        onChangeText={(description) => onEditingInput({ ...review, description })}
      />
      <View style={{ flexDirection: 'row', justifyContent: 'space-between', paddingHorizontal: 8 }}>
        <FormattedText id="mobile.company.review.min_character_count" style={tip} />
        <Text style={tip}>
          <Text style={{ color: length && !isLongEnough(review) ? stateNegative : textDisabled }}>{length}</Text>
          {` / ${MAX}`}
        </Text>
      </View>
    </View>
  );
}
