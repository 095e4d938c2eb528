import { View, type ViewProps } from 'react-native';

export type BoxProps = ViewProps & {
  /** Takes only the room that it needs. */
  narrow?: boolean;
  /** The padding across the direction of its children. */
  size?: number;
};

export function Row({ narrow = false, size = 8, style, ...rest }: BoxProps) {
  return (
    <View
      {...rest}
      style={[
        { flex: narrow ? undefined : 1, paddingVertical: size, paddingHorizontal: 0, flexDirection: 'row' },
        style,
      ]}
    />
  );
}
