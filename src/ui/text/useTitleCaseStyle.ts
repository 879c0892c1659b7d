import {useIntl} from 'react-intl';
import type {TextStyle} from 'react-native';

const CAPITALS: TextStyle = {textTransform: 'capitalize'};

/** The style of a text Whose Words Begin With Capitals, which only English does. */
export const useTitleCaseStyle = (): TextStyle | undefined =>
  useIntl().locale === 'en' ? CAPITALS : undefined;
