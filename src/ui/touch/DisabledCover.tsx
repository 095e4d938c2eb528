import { View } from 'react-native';
import { inBrowser } from '@/ui/touch/environment';
import { tapArea } from '@/ui/touch/Touchable';

/** Otherwise the browser would lead a finger on to a button nearby. */
const hearsClick: object = { onClick: () => {} };

/**
 * Lies over a disabled button, inside the view that keeps the focus. The button gives a press to nobody, and the browser
 * would take the focus from the field.
 */
export const DisabledCover = () => inBrowser && <View {...hearsClick} aria-hidden style={tapArea} />;
