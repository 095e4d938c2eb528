import { useState } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { AttachmentText, type AttachmentTextProps } from '@/posts/attachments/AttachmentText';
import { ShowMoreButton } from '@/posts/row/ShowMoreButton';
import { getDimensions } from '@/shell/device/device';

/** The main text of an attachment. One that would fill the screen is cut, and can be shown whole. */
export function AttachmentBodyText({ hasThumbnail, ...text }: AttachmentTextProps & { hasThumbnail: boolean }) {
  const { deviceHeight } = useSelector(getDimensions);
  const [collapsed, setCollapsed] = useState(true);
  const [isLongText, setIsLongText] = useState(false);
  if (!text.value) return null;

  const maxHeight = Math.round(0.4 * deviceHeight + 60);
  return (
    <View style={hasThumbnail && { paddingRight: 60 }}>
      <View style={{ maxHeight: collapsed ? maxHeight : undefined, overflow: 'hidden' }}>
        <View
          onLayout={({ nativeEvent }) => {
            if (nativeEvent.layout.height >= maxHeight) setIsLongText(true);
          }}
        >
          <AttachmentText {...text} />
        </View>
      </View>
      {isLongText && (
        <ShowMoreButton
          showMore={collapsed}
          backgroundColor={text.theme.colors.layoutTop}
          onPress={() => setCollapsed(!collapsed)}
        />
      )}
    </View>
  );
}
