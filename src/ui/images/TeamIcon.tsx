import { useEffect, useState } from 'react';
import { Image, type ImageStyle, type StyleProp, View, type ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { Client4 } from '@/client/client4';
import { useSteady } from '@/common/useSteady';
import { getTheme } from '@/entities/preferences/selectors';
import { CachedImage } from '@/platform/image';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';

const PLACEHOLDER = require('../../../assets/images/global_icon.png');

export type TeamIconProps = {
  teamId: string;
  /** The team's `last_team_icon_update`. */
  lastIconUpdate?: number;
  styleContainer?: StyleProp<ViewStyle>;
  styleImage?: StyleProp<ImageStyle>;
  /** Told the address as soon as it is drawn. */
  onLoadedTeamIcon?: (url: string) => void;
};

/** The picture of a team or company. */
export function TeamIcon({ teamId, lastIconUpdate, styleContainer, styleImage, onLoadedTeamIcon }: TeamIconProps) {
  const style = getStyleSheet(useSelector(getTheme));
  const url = teamId && Client4.getTeamIconUrl(teamId, lastIconUpdate);
  const [failedUrl, setFailedUrl] = useState('');
  const isMissing = url === failedUrl;

  const report = useSteady((loaded: string) => onLoadedTeamIcon?.(loaded));
  useEffect(() => {
    if (url) report(url);
  }, [url, report]);

  return (
    <View style={[style.box, styleContainer]}>
      {isMissing && <Image source={PLACEHOLDER} style={[style.placeholder, styleImage]} />}
      {url !== '' && (
        // It asks again by itself when the connection is back.
        <CachedImage
          source={{ uri: url }}
          onLoad={() => setFailedUrl('')}
          onError={() => setFailedUrl(url)}
          style={[style.picture, styleImage, isMissing && style.missing]}
        />
      )}
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  box: {
    width: 30,
    height: 30,
    borderRadius: 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.layoutTop,
  },
  picture: { width: '100%', height: '100%', borderRadius: 20, borderWidth: 1, borderColor: colors.layoutBottom },
  missing: { position: 'absolute', opacity: 0 },
  placeholder: { width: 40, height: 40, maxWidth: '100%', maxHeight: '100%', borderRadius: 20 },
}));
