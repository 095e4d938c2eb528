import { memo } from 'react';
import { useSelector } from 'react-redux';
import { getChannelTitle, getTeammate } from '@/composer/suggestions/channels';
import { RowTexts } from '@/composer/suggestions/RowTexts';
import { isDirectChannel, isGroupChannel } from '@/entities/channels/helpers';
import { getAllChannels } from '@/entities/channels/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { isGuest } from '@/entities/users/helpers';
import type { StoreState } from '@/store/state';
import { BotTag, GuestTag } from '@/ui/people/Tag';

export const ChannelRow = memo(function ChannelRow({ id }: { id: string }) {
  const theme = useSelector(getTheme);
  const channel = useSelector((state: StoreState) => getAllChannels(state)[id]);
  const title = useSelector((state: StoreState) => getChannelTitle(state, id));
  const teammate = useSelector((state: StoreState) => getTeammate(state, id));
  if (!channel) return null;
  if (!isDirectChannel(channel) && !isGroupChannel(channel))
    return <RowTexts name={title} more={`(~${channel.name})`} />;
  return (
    <RowTexts
      name={`@${title}`}
      tags={
        <>
          <BotTag show={Boolean(teammate?.is_bot)} theme={theme} />
          <GuestTag show={isGuest(teammate)} theme={theme} />
        </>
      }
    />
  );
});
