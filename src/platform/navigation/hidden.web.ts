import type { ViewStyle } from 'react-native';

// Unlike "display", this keeps the scroll position; unlike opacity, it also takes the screen from the keyboard's way
// and from screen readers. The toolkit's types do not know it.
const invisible: object = { visibility: 'hidden' };

export const hidden: ViewStyle = invisible;

// A screen that is not on top is inert here. This would only make the browser look at the styles of all that is in it,
// before it draws the new screen.
export const untouchable: ViewStyle = {};
