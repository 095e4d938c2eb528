import { useRef } from 'react';
import { usePreventDoubleTap } from '@/common/timing';

/** A long press that belongs to a tap opens nothing. */
const TAP_TIME = 300;

/** For a row that does one thing when it is tapped and another when it is held. */
export function useTapOrHold(onTap: () => void, onHold: () => void) {
  const wasTapped = useRef(false);
  const onPress = usePreventDoubleTap(() => {
    wasTapped.current = true;
    setTimeout(() => {
      wasTapped.current = false;
    }, TAP_TIME);
    onTap();
  });
  return {
    onPress,
    onHold: () => {
      if (!wasTapped.current) onHold();
    },
  };
}
