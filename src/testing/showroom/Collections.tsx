import { type ReactNode, useRef, useState } from 'react';
import { Modal, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getUsers } from '@/entities/base';
import { getAllChannels } from '@/entities/channels/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { Text } from '@/platform/text';
import { GestureRoot } from '@/platform/touch';
import { Sample, Section } from '@/testing/showroom/Section';
import { BUTTON_TYPE, Button } from '@/ui/kit/Button';
import { ChannelListRow } from '@/ui/lists/ChannelListRow';
import { OptionListRow } from '@/ui/lists/OptionListRow';
import { SelectableRow } from '@/ui/lists/SelectableRow';
import { UserListRow } from '@/ui/lists/UserListRow';
import { ChannelLoader } from '@/ui/placeholders/ChannelLoader';
import { EmptyStatePlaceholder, PLACEHOLDER_TYPE } from '@/ui/placeholders/EmptyStatePlaceholder';
import { FailedNetworkAction } from '@/ui/placeholders/FailedNetworkAction';
import { Loading } from '@/ui/placeholders/Loading';
import { BottomSheet } from '@/ui/sheets/BottomSheet';
import { SlideUpPanel, type SlideUpPanelHandle } from '@/ui/sheets/SlideUpPanel';
import { SlideUpPanelItem } from '@/ui/sheets/SlideUpPanelItem';

const ROWS = {
  plain: {},
  selectable: { selectable: true },
  selected: { selectable: true, selected: true },
  'selected, disabled': { selectable: true, selected: true, enabled: false },
};

export function Collections() {
  return (
    <>
      <Rows />
      <Sheets />
      <Placeholders />
    </>
  );
}

/** People and channels are those that the device knows; before a sign-in there are none. */
function Rows() {
  const { textHighlighted } = useSelector(getTheme).colors;
  const users = Object.values(useSelector(getUsers)).slice(0, 4);
  const channels = Object.values(useSelector(getAllChannels)).slice(0, 3);
  return (
    <Section title="Rows">
      <View>
        {Object.entries(ROWS).map(([name, state]) => (
          <SelectableRow key={name} {...state} onPress={() => {}}>
            <Text style={{ color: textHighlighted }}>{name}</Text>
          </SelectableRow>
        ))}
        <OptionListRow item={{ text: 'option', value: 'option' }} selectable />
      </View>
      <View>
        {users.map((user) => (
          <UserListRow key={user.id} id={user.id} item={user} />
        ))}
        {channels.map((channel) => (
          <ChannelListRow key={channel.id} id={channel.id} item={channel} onPress={() => {}} />
        ))}
      </View>
    </Section>
  );
}

const OPTIONS = ['Copy text', 'Copy link', 'Cancel'];
const ICONS = ['reply-corner-left-regular', 'copy-clone-regular', 'pin-regular', 'flag-report-regular'];

function Sheets() {
  const theme = useSelector(getTheme);
  const panel = useRef<SlideUpPanelHandle>(null);
  const [isOpen, setIsOpen] = useState(false);
  const [chosen, setChosen] = useState('nothing yet');
  return (
    <Section title="Sheets">
      <Sample name={`chosen: ${chosen}`}>
        <Button
          id="mobile.action_menu.select"
          type={BUTTON_TYPE.SECONDARY}
          theme={theme}
          testID="showroom-open-options"
          onPress={() =>
            BottomSheet.showBottomSheetWithOptions({ options: OPTIONS, cancelButtonIndex: 2 }, (index) =>
              setChosen(OPTIONS[index] ?? ''),
            )
          }
        />
      </Sample>
      <Sample name="panel">
        <Button
          id="referral.action.more"
          type={BUTTON_TYPE.SECONDARY}
          theme={theme}
          testID="showroom-open-panel"
          onPress={() => setIsOpen(true)}
        />
      </Sample>
      <Modal visible={isOpen} transparent onRequestClose={() => panel.current?.closeWithAnimation()}>
        <GestureRoot>
          <SlideUpPanel ref={panel} theme={theme} onRequestClose={() => setIsOpen(false)}>
            {[...ICONS, ...ICONS, ...ICONS, ...ICONS].map((icon, index) => (
              <SlideUpPanelItem
                key={`${icon}${String(index)}`}
                icon={icon}
                text={icon}
                theme={theme}
                destructive={icon.startsWith('flag')}
                onPress={() => {
                  setChosen(icon);
                  panel.current?.closeWithAnimation();
                }}
              />
            ))}
          </SlideUpPanel>
        </GestureRoot>
      </Modal>
    </Section>
  );
}

const Frame = ({ height, children }: { height: number; children: ReactNode }) => (
  <View style={{ height, marginHorizontal: -16 }}>{children}</View>
);

function Placeholders() {
  const theme = useSelector(getTheme);
  return (
    <Section title="Placeholders">
      <Frame height={80}>
        <Loading />
      </Frame>
      <Frame height={360}>
        <ChannelLoader channelIsLoading height={360} />
      </Frame>
      <Frame height={360}>
        <FailedNetworkAction theme={theme} onRetry={() => {}} />
      </Frame>
      {Object.entries(PLACEHOLDER_TYPE).map(([name, type]) => (
        <Frame key={name} height={280}>
          <EmptyStatePlaceholder type={type} keyword="Tarnvik" />
        </Frame>
      ))}
    </Section>
  );
}
