import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {useAppSelector} from '#/core/store/hooks';
import {selectGameShortLabel} from '#/games/data/config/selectors';
import {getLocalizedText, type LocalizedTexts} from '#/l10n/getLocalizedText';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import Card from '#/ui/surfaces/Card';
import CardActionArea from '#/ui/surfaces/CardActionArea';
import TextBlock from '#/ui/text/TextBlock';
import styled from '#/ui/theme/styled';
import {inset, sizing, space} from '#/ui/theme/tokens';

const Frame = styled(Card).attrs({elevated: true})`
  margin: ${space.xs} 0;
`;
const MatchTexts = styled(TextBlock)`
  padding: ${inset.m};
`;

/** Returns the game and its mode, for example "CS2 · 5v5". */
export function useModeOverline({
  game,
  gameModeLabel,
}: {
  game?: string;
  gameModeLabel?: LocalizedTexts | null;
}) {
  const {locale} = useIntl();
  const shortLabel = useAppSelector(state => selectGameShortLabel(state, {gameId: game}));
  return (
    [shortLabel, getLocalizedText(gameModeLabel, locale)].filter(Boolean).join(' · ') || undefined
  );
}

interface Props {
  overline?: string;
  title?: string;
  subtitle?: ReactNode;
  onPress?: () => void;
}

/** A match in a list. The card has its own margin, so the list needs no gaps. */
export const MatchCard = ({onPress, ...texts}: Props) => (
  <Frame testID="card">
    <CardActionArea onPress={onPress}>
      <MatchTexts size="large" {...texts} />
    </CardActionArea>
  </Frame>
);

export const MatchCardsPlaceholder = ({count = 12}: {count?: number}) => (
  <View aria-busy testID="placeholder" style={{paddingHorizontal: SCREEN_PADDING}}>
    {Array.from({length: count}, (_, card) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the placeholders are identical and have no ids
      <Frame key={card} style={{height: sizing(24)}} />
    ))}
  </View>
);
