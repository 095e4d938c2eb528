import type { ReactNode } from 'react';
import { InteractiveDialogController } from '@/composer/dialogs/InteractiveDialogController';
import { FileUploadPreview } from '@/composer/files/FileUploadPreview';
import { UploadWarnings } from '@/composer/files/UploadWarnings';
import { Autocomplete } from '@/composer/suggestions/Autocomplete';
import { AUTOCOMPLETE_MAX_HEIGHT } from '@/composer/suggestions/height';
import { mayHaveSuggestions } from '@/composer/suggestions/triggers';
import type { Composer } from '@/composer/useComposer';

export type ComposerFrameProps = {
  composer: Composer;
  /** A page for a bulletin: its photo lies large below the words, and nothing is suggested. */
  isBulletin?: boolean;
  /** The row or the page with the input. */
  children: ReactNode;
};

/** What all composers have around their input: the files of the draft, and suggestions for what is being typed. */
export function ComposerFrame({ composer, isBulletin = false, children }: ComposerFrameProps) {
  const { draft, screenId } = composer;
  const { files, place } = composer.attachments;
  const attached = (
    <>
      {files.length > 0 && (
        <FileUploadPreview draft={place} files={files} isBulletinHeader={isBulletin} screenId={screenId} />
      )}
      <UploadWarnings />
    </>
  );
  return (
    <>
      {!isBulletin && attached}
      {!isBulletin && mayHaveSuggestions(draft.value) && (
        <Autocomplete
          value={draft.value}
          cursorPosition={draft.cursorPosition}
          channelId={place.channelId}
          rootId={place.rootId}
          maxHeight={AUTOCOMPLETE_MAX_HEIGHT}
          onChangeText={draft.handleInputQuickAction}
        />
      )}
      {children}
      {isBulletin && attached}
      {/* What is written may be a command that asks for a form. */}
      <InteractiveDialogController />
    </>
  );
}
