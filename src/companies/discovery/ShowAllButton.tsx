import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { BUTTON_TYPE, Button } from '@/ui/kit/Button';

/** Stands below the first few companies or topics. */
export function ShowAllButton({ onPress, testID }: { onPress: () => void; testID: string }) {
  const theme = useSelector(getTheme);
  return (
    <View style={{ padding: 16 }}>
      <Button id="search.show.all" type={BUTTON_TYPE.SECONDARY} theme={theme} onPress={onPress} testID={testID} />
    </View>
  );
}
