import { useEffect, useState } from 'react';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { getImageSource } from '@/platform/icons';
import type { IconImage } from '@/platform/icons/types';
import { useScreen } from '@/platform/navigation';
import type { Button } from '@/platform/navigation/types';
import { setButtons } from '@/shell/navigation/navigation';

/** A word, a glyph of the app's own font or a finished icon in a screen's top bar. */
export type BarButton = {
  id: string;
  text?: string;
  glyph?: string;
  icon?: IconImage;
  enabled?: boolean;
  color?: string;
  onPress: () => void;
};

const GLYPH_SIZE = 24;

/** The button as the top bar wants it; one with a glyph comes a moment later, when the glyph is drawn. */
function useButton(button: BarButton | undefined): Button[] {
  const theme = useSelector(getTheme);
  const { id, text, glyph, icon, enabled = true, color = theme.colors.textMuted } = button ?? { id: '' };
  const [drawn, setDrawn] = useState<{ glyph: string; color: string; icon: IconImage }>();
  useEffect(() => {
    if (!glyph) return;
    let isWanted = true;
    void getImageSource('ambrell', glyph, GLYPH_SIZE, color).then((image) => {
      if (isWanted) setDrawn({ glyph, color, icon: image });
    });
    return () => {
      isWanted = false;
    };
  }, [glyph, color]);
  const image = icon ?? (drawn && drawn.glyph === glyph && drawn.color === color ? drawn.icon : undefined);
  if (!id || (glyph && !image)) return [];
  return [{ id, text, icon: image, enabled, color, showAsAction: 'always' }];
}

export type BarButtons = {
  left?: BarButton;
  /** One, or up to three from left to right. */
  right?: BarButton | readonly BarButton[];
};

/** Keeps the buttons of a screen's top bar as they are given here, and tells them that they were pressed. */
export function useTopBarButtons(componentId: string, buttons: BarButtons): void {
  const given = [buttons.right ?? []].flat();
  const left = useButton(buttons.left);
  const right = [...useButton(given[0]), ...useButton(given[1]), ...useButton(given[2])];
  // The bar is told only of what changed, not at every drawing of the screen.
  const shown = [...left, ...right].map(({ id, text, icon, enabled, color }) => [id, text, icon?.uri, enabled, color]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the text stands for the buttons
  useEffect(() => {
    setButtons(componentId, { leftButtons: left, rightButtons: right });
  }, [componentId, JSON.stringify(shown)]);
  useScreen({
    navigationButtonPressed: ({ buttonId }) =>
      [buttons.left, ...given].find((button) => button?.id === buttonId)?.onPress(),
  });
}
