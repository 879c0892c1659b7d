/*
 * Lists the match sounds. A tap plays the sound as a preview and saves it to the account. The
 * function that stops the preview is kept in a ref, so both the next tap and leaving the screen
 * can silence it.
 */
import {useEffect, useRef} from 'react';
import {useIntl} from 'react-intl';
import {selectCurrentUserMatchSound} from '#/auth/currentUser/account';
import {MatchingSound} from '#/auth/session/types';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {playSound, type SoundFile} from '#/platform/sound';
import {matchingSoundLabels} from '../constants/matchingSounds';
import {SettingsItemList} from '../shared/SettingsItemList';
import {useSaveAccount} from '../shared/useSaveAccount';

/**
 * The `Record` type demands a file for each sound. The paths must be literal strings, because the
 * bundler resolves `require` at build time.
 */
const SOUND_FILES: Record<MatchingSound, SoundFile> = {
  'found-tone': require('#/assets/sounds/found-tone.mp3'),
  'found-tone-silly': require('#/assets/sounds/found-tone-silly.mp3'),
  'large-crowd': require('#/assets/sounds/large-crowd.mp3'),
  'lone-wolf-howling': require('#/assets/sounds/lone-wolf-howling.mp3'),
  'radio-impact-swirl': require('#/assets/sounds/radio-impact-swirl.mp3'),
  'thunder-clap': require('#/assets/sounds/thunder-clap.mp3'),
  'whoosh-whip': require('#/assets/sounds/whoosh-whip.mp3'),
};

export function SettingsSound() {
  const {formatMessage} = useIntl();
  const storedSound = useAppSelector(selectCurrentUserMatchSound);
  const {saveWithoutToast} = useSaveAccount();
  const stopPreview = useRef<() => void>(undefined);
  // Reads the ref when the screen closes. A value copied at the start would still be undefined.
  useEffect(() => () => stopPreview.current?.(), []);

  const selectSound = (sound: MatchingSound) => {
    // Without this, quick taps would play several sounds over each other.
    stopPreview.current?.();
    stopPreview.current = playSound(SOUND_FILES[sound]);
    saveWithoutToast({matching_sound: sound});
  };
  return (
    <SettingsItemList
      values={Object.values(MatchingSound).map(id => ({
        id,
        value: formatMessage(sharedMessages[matchingSoundLabels[id]]),
      }))}
      selected={storedSound}
      onValueChange={selectSound}
    />
  );
}
