import { useState } from 'react';
import { Image, type ImageStyle, type StyleProp, View, type ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { Client4 } from '@/client/client4';
import { getTheme } from '@/entities/preferences/selectors';
import { CachedImage } from '@/platform/image';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';

export type TeamIconProps = {
  teamId: string;
  /** The team's `last_team_icon_update`. */
  lastIconUpdate?: number;
  styleContainer?: StyleProp<ViewStyle>;
  styleImage?: StyleProp<ImageStyle>;
  onLoadedTeamIcon?: (url: string) => void;
};

/** The picture of a team or company. */
export function TeamIcon(_props: TeamIconProps) {
  return null;
}
