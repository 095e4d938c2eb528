import { memo } from 'react';
import { useSelector } from 'react-redux';
import { RowTexts } from '@/composer/suggestions/RowTexts';
import { getTheme } from '@/entities/preferences/selectors';
import { getFullName, isGuest } from '@/entities/users/helpers';
import { getUser } from '@/entities/users/selectors';
import type { StoreState } from '@/store/state';
import { ProfilePicture } from '@/ui/people/ProfilePicture';
import { BotTag, GuestTag } from '@/ui/people/Tag';

export const PersonRow = memo(function PersonRow({ id }: { id: string }) {
  const theme = useSelector(getTheme);
  const user = useSelector((state: StoreState) => getUser(state, id));
  if (!user) return null;
  return (
    <RowTexts
      picture={<ProfilePicture userId={id} size={36} showStatus={false} />}
      name={`@${user.username}`}
      tags={
        <>
          <BotTag show={Boolean(user.is_bot)} theme={theme} />
          <GuestTag show={isGuest(user)} theme={theme} />
        </>
      }
      more={user.first_name && user.last_name ? getFullName(user) : ''}
    />
  );
});
