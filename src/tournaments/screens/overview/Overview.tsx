/*
 * Stacks the sections that describe one tournament in a fixed order, from the user's team and the
 * participants down to the schedule and settings. The championship object is handed to the child
 * sections, which pick their own fields from it, so nothing is loaded here. Sections are left out
 * in two ways: some are skipped by a condition in the parent, while others, such as the team and
 * the schedule, return null themselves. The parent of the screen owns the selected tab, and it is
 * changed through a callback.
 */
import {useNavigation} from '@react-navigation/native';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {getLocalizedText} from '#/l10n/getLocalizedText';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {Championship} from '#/tournaments/data/championship/types';
import {getPrioritizedNodes, getSimplifiedValue} from '#/tournaments/data/settings/tree';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import Button from '#/ui/buttons/Button';
import {WideButton} from '#/ui/buttons/WideButton';
import {makeDescriptionParser} from '#/ui/richtext/descriptions';
import Heading from '#/ui/text/Heading';
import type {TabId} from '../tabs';
import {Details} from './Details';
import {Info, Section} from './layout';
import {ParticipantCounts, Participants} from './Participants';
import {Prizes} from './Prizes';
import {Requirements} from './Requirements';
import {Schedule} from './Schedule';
import {TeamSubscription} from './TeamSubscription';
import {truncateDescription} from './texts';

/**
 * Created once at module level, so renders share one parser instead of building a new one each
 * time.
 */
const parseDescription = makeDescriptionParser({});

type Props = {championship: Championship};

/**
 * With the pre-registration tag, the participants box can't be pressed, so the button in the
 * section header is the way to the teams tab. Otherwise the button and the box both call
 * showTeams. Missing tags count as not having that tag.
 */
export function Overview({championship, onSelectTab}: Props & {onSelectTab: (id: TabId) => void}) {
  const {formatMessage} = useIntl();
  const showTeams = () => onSelectTab('teams');

  return (
    <View>
      {championship.registrationMode !== 'EASY_JOIN' && (
        <TeamSubscription championship={championship} />
      )}
      <Section
        title={formatMessage(sharedMessages.participants)}
        endSlot={<Button onPress={showTeams}>{formatMessage(sharedMessages.viewAll)}</Button>}
      >
        {championship.tags?.includes('PRE_REGISTRATION') ? (
          <Participants championship={championship} />
        ) : (
          <ParticipantCounts championship={championship} onPress={showTeams} />
        )}
      </Section>
      <Details championship={championship} />
      {championship.description ? (
        <InformationSection description={championship.description} />
      ) : null}
      {championship.prizeConfiguration && <Prizes championship={championship} />}
      <Requirements championship={championship} />
      <Schedule championship={championship} />
      <SettingsSection championship={championship} />
    </View>
  );
}

function InformationSection({description}: {description: string}) {
  const {formatMessage} = useIntl();
  const navigation = useNavigation();
  // A text of up to 200 characters comes back unchanged, so comparing the result with the original
  // tells whether anything was cut. A description of 200 characters gets no button, one of 201
  // does.
  const truncatedDescription = truncateDescription(description);
  // Passes on the full description, not the preview, because the details screen has to show the
  // part that was cut.
  const showAll = () =>
    navigation.navigate('DescriptionDetails', {
      description,
      label: formatMessage(sharedMessages.aboutThisTournament),
    });

  return (
    <Section title={formatMessage(sharedMessages.information)}>
      <View>{parseDescription({}, truncatedDescription)}</View>
      {truncatedDescription !== description && (
        <WideButton color="alternative" onPress={showAll}>
          {formatMessage(sharedMessages.showMore)}
        </WideButton>
      )}
    </Section>
  );
}

/** The IDs of the game settings that are shown. */
const SHOWN_SETTINGS = ['tree|location', 'tree|map'];

function SettingsSection({championship: {matchConfiguration, calculateElo}}: Props) {
  const {formatMessage, locale} = useIntl();
  const gameMode = matchConfiguration?.overview?.label?.en;
  const [onText, offText] = [formatMessage(sharedMessages.on), formatMessage(sharedMessages.off)];

  // The order comes from getPrioritizedNodes, not from SHOWN_SETTINGS. A node without an ID is
  // treated as having an empty one and so is filtered out, and a node without a simplified value
  // becomes null, which renders nothing.
  const settings = getPrioritizedNodes(matchConfiguration?.tree)
    .filter(({id = ''}) => SHOWN_SETTINGS.includes(id))
    .map(node => {
      const value = getSimplifiedValue(node, {trueValue: onText});
      return value ? (
        <Info key={node.id} title={getLocalizedText(node.label, locale)}>
          {value}
        </Info>
      ) : null;
    });

  const generalSettings = (
    <>
      <Heading size={6}>{formatMessage(sharedMessages.generalSettings)}</Heading>
      <Info title={formatMessage(sharedMessages.elo)}>{calculateElo ? onText : offText}</Info>
    </>
  );
  // Without a game mode, the section title and the settings computed above are dropped too, and
  // the Elo row stands alone. The plain View then has to supply the gap and padding that Section
  // would have given.
  if (!gameMode)
    return <View style={{gap: SCREEN_PADDING, padding: SCREEN_PADDING}}>{generalSettings}</View>;

  return (
    <Section title={formatMessage(sharedMessages.settings)}>
      <Heading size={6}>{formatMessage(sharedMessages.gameSettings)}</Heading>
      <Info title={formatMessage(sharedMessages.gameMode)}>{gameMode}</Info>
      {settings}
      {generalSettings}
    </Section>
  );
}
