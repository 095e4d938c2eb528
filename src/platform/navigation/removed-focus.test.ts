import { waitFor } from '@testing-library/react';
import { followRemovedFocus } from './removed-focus.web';

test('whoever removes something by key goes on nearby, also where the browser tells nothing of the removal', async () => {
  const frame = document.createElement('div');
  frame.innerHTML = '<p><button id="remove"></button></p><button id="next"></button>';
  document.body.append(frame);
  const end = followRemovedFocus(frame);
  document.getElementById('remove')?.focus();
  frame.querySelector('p')?.remove();
  await waitFor(() => expect(document.activeElement?.id).toBe('next'));
  end();
});
