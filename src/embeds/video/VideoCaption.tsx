/*
 * Builds the caption of a video from the nested `data` of its metadata. The publisher's name is
 * prepared first and then placed in a sentence with the competition and date, or shown alone if
 * one of these is missing. The number of views stands at the other end of the row and is left out
 * if it is 0 or missing.
 */
import {useNavigation} from '@react-navigation/native';
import {FormattedMessage, FormattedNumber, useIntl} from 'react-intl';
import type {EmbedData} from '#/embeds/data/types';
import {formatDate} from '#/l10n/dateTexts';
import {sharedMessages} from '#/l10n/sharedMessages';
import {textScale} from '#/platform/textScale';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {sizing, space, type ThemeProps, white} from '#/ui/theme/tokens';

/** Uses the line height of buttons, which is smaller than the usual one for this text size. */
const getLineHeightCss = ({theme}: ThemeProps) =>
  `line-height: ${textScale.scaleLineHeight(theme.typography.button.lineHeight)}px;`;

const Row = styled.View`
  flex-direction: row;
  align-items: center;
  justify-content: space-between;
  align-self: stretch;
  padding: ${space.xs} 0;
  border-bottom-left-radius: 2px;
  border-bottom-right-radius: 2px;
`;
/**
 * Can shrink, so that a long caption is cut off after one line instead of pushing the number of
 * views out of the row.
 */
const CaptionText = styled(Text)`
  flex-shrink: 1;
  ${getLineHeightCss}
  color: ${white.mediumEmphasis};
`;
const Name = styled(Text)`
  ${getLineHeightCss}
`;
const ViewCount = styled.View`
  flex-direction: row;
  align-items: center;
`;

/** Shows a video's publisher, competition, date and number of views. */
export function VideoCaption({video}: {video: EmbedData}) {
  const {entity, competition, created_at, number_of_views: views} = video;
  const navigation = useNavigation();
  const {locale} = useIntl();
  // Any type other than "championship", even a missing one, leads to the user's profile.
  const route = entity?.type === 'championship' ? 'Championship' : 'User';
  const id = entity?.id;
  // Stays undefined without an ID, so the name is then plain text, with neither the link role nor
  // a press handler.
  const openCreator = id ? () => navigation.navigate(route, {id}) : undefined;
  const nickname = entity?.name ? (
    <Name key="nickname" accessibilityRole={openCreator && 'link'} onPress={openCreator}>
      {entity.name}
    </Name>
  ) : (
    ''
  );
  // `created_at` is in seconds and `formatDate` gets milliseconds, so 1,700,000,000 becomes
  // 1,700,000,000,000. The views are converted with `Boolean`, because a bare 0 before `&&` would
  // be rendered as text outside a text component, which React Native doesn't allow.
  return (
    <Row>
      <CaptionText numberOfLines={1}>
        {competition?.name && created_at ? (
          <FormattedMessage
            {...sharedMessages.xPlayingInCompetitionOnDate}
            values={{
              nickname,
              competition: <Name key="competition">{competition.name}</Name>,
              date: formatDate(created_at * 1000, 'mediumDate', locale),
            }}
          />
        ) : (
          nickname
        )}
      </CaptionText>
      {Boolean(views) && (
        <ViewCount>
          <Icon
            source={appIcons.icon_nolva_visibility_on}
            size={16}
            color={white.full(themeProps)}
            style={{marginHorizontal: sizing(1)}}
          />
          <CaptionText>
            <FormattedNumber value={views ?? 0} />
          </CaptionText>
        </ViewCount>
      )}
    </Row>
  );
}
