import { useEffect, useRef, useState } from 'react';
import { getSize } from '@/platform/image';

type Sources = {
  /** Where the server keeps the picture; changes with the picture, empty while the user is unknown. */
  serverUrl: string;
  /** The user's newly chosen picture, until the server's has come. */
  pending: string;
  /** A picture being tried out in a form. */
  picked: string;
  /** The picture is being taken away. */
  removal: boolean | undefined;
};

/** The picture to draw, or an empty text for the placeholder. The source that changed last is shown. */
export function usePicture(sources: Sources, onServerPicture: () => void): string {
  const [shown, setShown] = useState(sources.pending || sources.picked || sources.serverUrl);
  const last = useRef(sources);

  useEffect(() => {
    const before = last.current;
    last.current = sources;
    const { serverUrl, pending, picked, removal } = sources;
    const isChosenAnew = removal !== before.removal || picked !== before.picked || pending !== before.pending;
    // What was refused gives way to what holds.
    if (isChosenAnew) setShown(removal ? '' : picked || pending || serverUrl);
    if (!serverUrl || serverUrl === before.serverUrl) return;
    if (!before.serverUrl && !picked && !pending) {
      setShown(serverUrl);
      return;
    }
    // The old picture stays until the new one is there.
    getSize(serverUrl).then(
      () => {
        if (last.current.serverUrl !== serverUrl) return;
        setShown(serverUrl);
        onServerPicture();
      },
      () => {
        // Whoever draws it shows the placeholder, and tries again when the connection is back.
        if (last.current.serverUrl === serverUrl && !last.current.pending) setShown(serverUrl);
      },
    );
  });

  return shown;
}
