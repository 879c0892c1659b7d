import {getProps, getText, isHidden, isNativeView, type RenderedView} from '../lives/views';

type Props = ReturnType<typeof getProps>;

const STATES = ['selected', 'checked', 'expanded', 'disabled', 'busy'];

/** Returns the name of an image that ships with the app, or the path of an image from the web. */
function getPictureName(source: unknown): string | undefined {
  const [image] = [source].flat() as {testUri?: string; uri?: string}[];
  if (image?.testUri) return image.testUri.replace(/^.*\/|\.\w+$/g, '');
  return image?.uri?.replace(/^https?:\/\/[^/]+\//, '');
}

/**
 * Whether a view is hidden or has no height, such as the closed emoji keyboard. In tests, the
 * animation library stores the current style of an animated view in `jestAnimatedStyle`. This
 * doesn't check the opacity, because some animations of sheets never end in tests.
 */
const isInvisible: typeof isHidden = (props, view) =>
  isHidden(props, view) || props.jestAnimatedStyle?.value.height === 0;

const getRole = ({accessibilityRole, role = accessibilityRole}: Props) => role;

/** Describes a native view without its children and states. */
function describeView(view: RenderedView, url?: string): unknown[] {
  const props = getProps(view);
  const {placeholder, accessibilityValue} = props;
  const role = getRole(props);
  const isText = view.type === 'Text';
  const label = props['aria-label'] ?? props.accessibilityLabel;
  const picture = getPictureName(props.source);
  const value = props.value ?? props.on ?? accessibilityValue?.text ?? accessibilityValue?.now;
  return [
    role,
    String(view.type).endsWith('TextInput') && 'input',
    picture && `picture ${picture}`,
    label,
    isText && label && '|',
    typeof placeholder === 'string' && placeholder !== label && placeholder,
    isText && getText(view).trim(),
    value !== undefined && value !== '' && `= ${value}`,
    role === 'link' && url && `-> ${url}`,
  ].filter(Boolean);
}

function describeStates({accessibilityState}: Props): string[] {
  const activeStates = STATES.filter(state => accessibilityState?.[state]);
  return activeStates.length > 0 ? [`[${activeStates.join(', ')}]`] : [];
}

const joinWords = (...words: unknown[]) =>
  words
    .join(' ')
    .split('\n')
    .map(line => line.trim())
    .join(' / ');

function getChildren({child}: RenderedView): RenderedView[] {
  const children: RenderedView[] = [];
  for (let next = child; next; next = next.sibling) children.push(next);
  const getLayout = (view: RenderedView) => getProps(view).layout;
  if (!children.every(getLayout)) return children;
  // Lists reuse the views of their rows, so these can be in a different order than on the screen.
  return children.sort((a, b) => {
    const [from, to] = [getLayout(a), getLayout(b)];
    return from.y - to.y || from.x - to.x;
  });
}

/**
 * Lists what a player can see and what a screen reader says, in order and one thing per line.
 * `url` is where a link in this view leads.
 */
export function createOutline(view: RenderedView, url?: string, isInText = false): string[] {
  const props = getProps(view);
  if (isNativeView(view) && isInvisible(props, view)) return [];
  const isText = view.type === 'Text';
  const children = getChildren(view).flatMap(child =>
    createOutline(child, props.url ?? url, isInText || isText),
  );
  if (!isNativeView(view)) return children;

  const description = describeView(view, url);
  const states = describeStates(props);
  const isPartOfText = isInText && isText && !getRole(props);
  if (isPartOfText || description.length + states.length === 0) return children;
  // A control usually contains a single text, which then fits on the same line.
  if (children.length === 1 && !isText) {
    const hasOnlyRole = description.length === 1 && description[0] === getRole(props);
    return [joinWords(...description, ...(hasOnlyRole ? [] : ['|']), ...children, ...states)];
  }
  return [joinWords(...description, ...states), ...children.map(line => `  ${line}`)];
}

/** Omits the lines before the first and after the last change, but writes how many there are. */
export function omitUnchangedLines(previous: string[], current: string[]): string[] {
  const shorterLength = Math.min(previous.length, current.length);
  let start = 0;
  while (start < shorterLength && previous[start] === current[start]) start++;
  let end = 0;
  while (end < shorterLength - start && previous.at(-1 - end) === current.at(-1 - end)) end++;
  return [
    ...(start > 0 ? [`… ${start} lines`] : []),
    ...current.slice(start, current.length - end),
    ...(end > 0 ? [`… ${end} lines`] : []),
  ];
}
