/*
 * Builds the content of the rules tab from a single rule record. The store gives the record's ID,
 * the request loads it while the tab is shown, and `parseCustomRules` splits its body into
 * sections. Each section becomes one list row.
 */
import {useIntl} from 'react-intl';
import {skipIfMissing} from '#/core/requests/requestArgsHooks';
import {isNotFound} from '#/core/rest/errors';
import {useAppSelector} from '#/core/store/hooks';
import {useGetRuleById} from '#/hubs/data/rules/hooks';
import {parseCustomRules, type RuleSection} from '#/hubs/data/rules/parseCustomRules';
import {sharedMessages} from '#/l10n/sharedMessages';
import {selectRulesId} from '#/tournaments/data/championship/selectors';
import {PlaceholderRows} from '#/ui/async/PlaceholderRows';
import {SCREEN_PADDING} from '#/ui/async/screenPadding';
import {makeHubRulesParser} from '#/ui/richtext/descriptions';
import Heading from '#/ui/text/Heading';
import styled from '#/ui/theme/styled';
import {space} from '#/ui/theme/tokens';
import type {TabContent, TabProps} from './tabs';

const RuleContainer = styled.View`
  padding: ${space.m} ${SCREEN_PADDING}px 0;
`;

/**
 * Created once at module level, so all rows and renders share one parser.
 */
const parseRules = makeHubRulesParser({});

/**
 * The number is the section's position, and it appears only with a title. If the second of three
 * sections has no title, the headings read "1." and "3.".
 */
const Rule = ({number, rule: {title, content}}: {number: number; rule: RuleSection}) => (
  <RuleContainer>
    {title ? <Heading size={5}>{`${number}. ${title.trim()}`}</Heading> : null}
    {content ? parseRules({}, content) : null}
  </RuleContainer>
);

export function useRulesTab({championshipId, isShown}: TabProps): TabContent {
  const {formatMessage} = useIntl();
  const ruleId = useAppSelector(state => selectRulesId(state, {championshipId}));
  // A hidden tab or a tournament without a rules ID both make this value false, so `skipIfMissing`
  // holds the request back.
  const ruleRequest = useGetRuleById(() => ({ruleId: skipIfMissing(isShown && ruleId)}));

  return {
    // Show the empty state if the tournament has no rules or they were deleted. Without rules, the
    // request is idle, and its `status` would hide the empty state.
    request: {
      ...ruleRequest,
      status: undefined,
      error: isNotFound(ruleRequest.error) ? undefined : ruleRequest.error,
    },
    rows: parseCustomRules(ruleRequest.data?.body).rules.map((rule, index) => ({
      key: `rule ${index}`,
      kind: 'rule',
      view: <Rule number={index + 1} rule={rule} />,
    })),
    placeholder: <PlaceholderRows count={4} pictureSize={0} hasHeading />,
    empty: {
      title: formatMessage(sharedMessages.noRulesYet),
      description: formatMessage(sharedMessages.noAdditionalRules),
    },
  };
}
