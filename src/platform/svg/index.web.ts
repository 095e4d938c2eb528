import { createElement } from 'react';
import { StyleSheet } from 'react-native';
import type { CircleProps, PathProps, SvgProps } from './types';

// The browser draws these by itself.
export const Svg = ({ style, ...props }: SvgProps) =>
  createElement('svg', { ...props, style: StyleSheet.flatten(style) });
export const Path = (props: PathProps) => createElement('path', props);
export const Circle = ({ strokeDasharray, ...props }: CircleProps) =>
  createElement('circle', { ...props, strokeDasharray: strokeDasharray?.join(' ') });
