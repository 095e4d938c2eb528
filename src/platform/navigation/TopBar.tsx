import { useState } from 'react';
import { Image, Platform, Pressable, StyleSheet, View } from 'react-native';
import { Glyph } from '../icons';
import type { IconImage } from '../icons/types';
import { Text } from '../text';
import { goBack } from './commands';
import { sendButton } from './drawing';
import { noteBackButton } from './quick-taps';
import { Registered } from './Registered';
import type { ScreenNode } from './tree';
import type { Button, Options } from './types';

type TopBarProps = { node: ScreenNode; options: NonNullable<Options['topBar']>; height: number; canGoBack: boolean };

export function TopBar({ node, options, height, canGoBack }: TopBarProps) {
  const { title = {}, backButton = {}, leftButtons = [], rightButtons = [] } = options;
  const showsBack = canGoBack && leftButtons.length === 0 && backButton.visible !== false;
  const centred = title.alignment === 'center' || title.component !== undefined;
  const titleText = title.text ? (
    <Text
      accessibilityRole="header"
      numberOfLines={1}
      style={[
        styles.title,
        { color: title.color, fontSize: title.fontSize ?? 18, letterSpacing: title.letterSpacing },
        title.lineHeight !== undefined && { lineHeight: title.lineHeight },
      ]}
    >
      {title.text}
    </Text>
  ) : null;

  return (
    <View style={[styles.bar, { height, backgroundColor: options.background?.color }]}>
      {centred && (
        <View style={styles.centre}>
          {title.component ? (
            <Registered component={title.component} componentId={title.component.id ?? node.id} />
          ) : (
            titleText
          )}
        </View>
      )}
      {showsBack && (
        <Pressable
          ref={noteBackButton}
          testID="back"
          accessibilityRole="button"
          aria-label={backButton.accessibilityLabel}
          style={styles.button}
          onPress={goBack}
        >
          {backButton.icon ? (
            <Icon icon={backButton.icon} color={backButton.color} />
          ) : (
            <Glyph family="ambrell" name="arrow-left" size={24} color={backButton.color} />
          )}
        </Pressable>
      )}
      {leftButtons.map((button) => (
        <BarButton key={button.id} node={node} button={button} color={options.leftButtonColor} />
      ))}
      <View style={styles.middle}>{!centred && titleText}</View>
      {rightButtons.map((button) => (
        <BarButton key={button.id} node={node} button={button} color={options.rightButtonColor} />
      ))}
    </View>
  );
}

function BarButton({ node, button, color }: { node: ScreenNode; button: Button; color?: string }) {
  const { id, text, icon, component, enabled = true } = button;
  const tint = button.color ?? color;
  const [hasFocus, setHasFocus] = useState(false);
  if (component) {
    return (
      <View testID={`button-${id}`} style={styles.button}>
        <Registered component={component} componentId={component.id ?? id} />
      </View>
    );
  }
  return (
    <Pressable
      testID={`button-${id}`}
      accessibilityRole="button"
      aria-label={text ?? id}
      aria-busy={!enabled && hasFocus}
      // It may only be at work, and the browser takes the focus from a disabled button for good.
      disabled={!enabled && !hasFocus}
      onFocus={() => setHasFocus(true)}
      onBlur={() => setHasFocus(false)}
      style={[styles.button, !enabled && styles.disabled]}
      onPress={enabled ? () => sendButton(node.key, id) : undefined}
    >
      {icon ? (
        <Icon icon={icon} color={tint} />
      ) : (
        <Text style={[styles.buttonText, { color: tint }]} numberOfLines={1}>
          {text}
        </Text>
      )}
    </Pressable>
  );
}

export function Icon({ icon, color }: { icon: IconImage; color?: string }) {
  // Safari goes on drawing a picture in its first colour.
  const key = Platform.OS === 'web' ? color : undefined;
  return <Image key={key} source={icon} tintColor={color} style={{ width: icon.width, height: icon.height }} />;
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 4 },
  centre: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none', alignItems: 'center', justifyContent: 'center' },
  middle: { pointerEvents: 'box-none', flex: 1, paddingHorizontal: 12 },
  title: { fontWeight: '500' },
  button: { minWidth: 48, height: 48, paddingHorizontal: 8, alignItems: 'center', justifyContent: 'center' },
  buttonText: { fontSize: 16, fontWeight: '500' },
  disabled: { opacity: 0.4 },
});
