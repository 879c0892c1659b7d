import type {ReactNode} from 'react';
import {removeBidiControls} from '#/l10n/bidiControls';

export type RichTextNode = {type: string};

/** Values that the caller passes to the rules. `inline` is true inside paragraphs. */
export type ParseState = Record<string, unknown> & {inline?: boolean};

/** The matched text followed by the groups, like the result of a regular expression. */
export type Capture = readonly (string | undefined)[];

export interface ParserRule<F extends object = object> {
  /** Rules with a lower order are tried first. Fractions place a rule between two others. */
  order: number;
  /** How long a node takes to render, as a multiple of plain text. The default is 1. */
  cost?: number;
  match(source: string, state: ParseState): Capture | null | undefined;
  parse(capture: Capture, parseInside: ParseInside, state: ParseState): F;
}

export interface MarkdownRule<F extends object = object> extends ParserRule<F> {
  /** By default, a node renders its `content`. */
  render?(node: F, renderNodes: RenderNodes, position: NodePosition): ReactNode;
}

export type ParseInside = (source: string | undefined) => RichTextNode[];
export type RenderNodes = (nodes: readonly RichTextNode[]) => ReactNode[];
/** The index of a node among its siblings, which is used as the React key. */
export type NodePosition = {key: number};
export type RuleSet = Record<string, MarkdownRule>;

export type TextNode = RichTextNode & {content: string};

export const isTextNode = (node: RichTextNode | undefined): node is TextNode =>
  node?.type === 'text' && 'content' in node && typeof node.content === 'string';

/**
 * Limits how much of a text is parsed and rendered, so that no text can freeze the app. The rest is
 * shown as plain text.
 */
export type ParserLimits = {steps: number; views: number};

const MAX_DEPTH = 16;
/**
 * These limits are high, because an organizer's text can contain long rules that fill a whole page.
 */
const ORGANIZER_TEXT_LIMITS: ParserLimits = {steps: 20_000, views: 5000};
/** Texts of players are rows in long lists, so each of them must render quickly. */
export const PLAYER_TEXT_LIMITS: ParserLimits = {steps: 3000, views: 200};

/**
 * Creates a function that parses a text into nodes. At each position, the first matching rule is
 * used. We don't use a library, because the libraries that support custom rules freeze for seconds
 * if a text contains thousands of open brackets.
 */
export function makeNodeParser(rules: RuleSet, limits = ORGANIZER_TEXT_LIMITS) {
  const sortedRules = Object.entries(rules).sort(([, a], [, b]) => a.order - b.order);

  return (source: string, initialState?: ParseState): RichTextNode[] => {
    const states = {
      block: {...initialState, inline: false},
      inline: {...initialState, inline: true},
    };
    let steps = 0;
    let views = 0;

    function parse(text: string, depth: number): RichTextNode[] {
      const nodes: RichTextNode[] = [];
      const state = depth ? states.inline : states.block;
      const parseInside: ParseInside = inside => parse(inside ?? '', depth + 1);

      function addUnparsedText(rest: string): void {
        const remainingText = depth ? rest : rest.trim();
        if (!remainingText) return;
        if (depth || !rules.paragraph) {
          appendText(nodes, remainingText);
          return;
        }
        // Phones can't render text outside of a paragraph, so wrap the remaining text.
        const content: TextNode[] = [{type: 'text', content: remainingText}];
        nodes.push({type: 'paragraph', content} as RichTextNode);
      }

      /** Adds a node for the start of `rest` and returns the part that the node represents. */
      function parseNext(rest: string): string {
        const isTooDeep = depth > MAX_DEPTH;
        if (!isTooDeep) steps += 1;
        if (isTooDeep || steps > limits.steps || views >= limits.views) {
          addUnparsedText(rest);
          return rest;
        }
        for (const [type, rule] of sortedRules) {
          const capture = rule.match(rest, state);
          const consumed = capture?.[0];
          if (!capture || !consumed) continue;
          const node = {type, ...rule.parse(capture, parseInside, state)};
          const previousCount = nodes.length;
          if (isTextNode(node)) appendText(nodes, node.content);
          else nodes.push(node);
          if (nodes.length > previousCount) views += rule.cost ?? 1;
          return consumed;
        }
        const character = rest.slice(0, 1);
        appendText(nodes, character);
        return character;
      }

      let rest = text;
      while (rest) rest = rest.slice(parseNext(rest).length);
      return nodes;
    }
    return parse(source, 0);
  };
}

/**
 * Adds text to the last node if that node contains text, too. A single node needs fewer views, and
 * the whole text gets the same writing direction.
 */
function appendText(nodes: RichTextNode[], content: string): void {
  const lastNode = nodes.at(-1);
  if (isTextNode(lastNode)) lastNode.content += content;
  else nodes.push({type: 'text', content} as TextNode);
}

/** Creates a function that renders nodes with the `render` functions of their rules. */
function makeRenderer(rules: RuleSet): RenderNodes {
  const renderNodes: RenderNodes = nodes =>
    nodes.map((node, key) => {
      const render = rules[node.type]?.render;
      if (render) return render(node, renderNodes, {key});
      const content = 'content' in node ? node.content : undefined;
      return Array.isArray(content) ? renderNodes(content) : (content as ReactNode);
    });
  return renderNodes;
}

/** Creates a function that parses and renders a text. Each block of the text becomes one view. */
export function makeParser(rules: RuleSet, limits?: ParserLimits) {
  const parse = makeNodeParser(rules, limits);
  const renderNodes = makeRenderer(rules);
  return (state: ParseState | undefined, source: string): ReactNode[] => {
    if (!source.trim()) return [];
    // iPhones draw no text after a page break (`\f`).
    const text = removeBidiControls(source).replace(/\r\n?|\f/g, '\n');
    // A paragraph only ends at a blank line, so add one after the last paragraph.
    return renderNodes(parse(`${text}\n\n`, state));
  };
}

/**
 * Creates the `match` function of a rule. It tries the patterns in order at the current position in
 * the text, so each pattern must begin with "^".
 */
export const createMatcher =
  (...patterns: RegExp[]): ParserRule['match'] =>
  source =>
    findFirstMatch(patterns, source);

/** Like `createMatcher`, but only matches inside paragraphs. */
export const createInlineMatcher =
  (...patterns: RegExp[]): ParserRule['match'] =>
  (source, {inline}) =>
    inline ? findFirstMatch(patterns, source) : null;

function findFirstMatch(patterns: readonly RegExp[], source: string): Capture | null {
  for (const pattern of patterns) {
    const capture = pattern.exec(source);
    if (capture) return capture;
  }
  return null;
}
