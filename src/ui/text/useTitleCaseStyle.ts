import {useIntl} from 'react-intl';
import type {TextStyle} from 'react-native';

const CAPITALS: TextStyle = {textTransform: 'capitalize'};

/** Returns a style that Capitalizes Every Word, but only in English, where this is common. */
export const useTitleCaseStyle = (): TextStyle | undefined =>
  useIntl().locale === 'en' ? CAPITALS : undefined;
