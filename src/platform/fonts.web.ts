import {Play_400Regular} from '@expo-google-fonts/play/400Regular';
import {Play_700Bold} from '@expo-google-fonts/play/700Bold';
import {Asset} from 'expo-asset';

const FACES = {normal: Play_400Regular, bold: Play_700Bold};

/** Registers the app's fonts. The browser only downloads a font when a text uses it. */
export const fonts = {
  load(): void {
    for (const [weight, file] of Object.entries(FACES)) {
      const {uri} = Asset.fromModule(file);
      document.fonts.add(new FontFace('Play', `url(${JSON.stringify(uri)})`, {weight}));
    }
  },
};
