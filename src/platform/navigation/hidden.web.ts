import type { ViewStyle } from 'react-native';

// Unlike "display", this keeps the scroll position; unlike opacity, it also takes the screen from the keyboard's way
// and from screen readers. The toolkit's types do not know it.
const invisible: object = { visibility: 'hidden' };

export const hidden: ViewStyle = invisible;
