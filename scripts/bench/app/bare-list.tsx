import { useState } from 'react';
import { createRoot } from 'react-dom/client';
import { FlatList, Pressable, Text, View } from 'react-native';

const ROWS = 30;

/** A list with nothing but texts. No message that is sent can show sooner than a new row here. */
function BareList() {
  const [rows, setRows] = useState(() => Array.from({ length: ROWS }, (_, index) => `Row ${index}`));
  return (
    <View style={{ height: 780 }}>
      <FlatList
        testID="post-list"
        inverted
        initialNumToRender={ROWS}
        data={rows}
        keyExtractor={(row) => row}
        renderItem={({ item }) => (
          <Text testID="post" style={{ padding: 20 }}>
            {item}
          </Text>
        )}
      />
      <Pressable testID="send-message" onPress={() => setRows([`Sent ${rows.length - ROWS}`, ...rows])}>
        <Text>Send</Text>
      </Pressable>
    </View>
  );
}

export const show = () => createRoot(document.body.appendChild(document.createElement('div'))).render(<BareList />);
