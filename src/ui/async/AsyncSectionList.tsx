import type {ReactNode} from 'react';
import {View} from 'react-native';
import {AsyncList, type AsyncListProps} from './AsyncList';
import {PlaceholderRows} from './PlaceholderRows';
import {SectionHeading} from './SectionHeading';
import {ROW_INSET} from './screenPadding';

export interface Section<Row> {
  key: string;
  /** A section without a title has no heading. */
  title?: ReactNode;
  endSlot?: ReactNode;
  data: readonly Row[];
}

/** Either the heading of a section or, if `row` is set, one of its rows. */
type ListItem<Row> = {key: string; section: Section<Row>; row?: {item: Row; index: number}};

interface Props<Row>
  extends Omit<
    AsyncListProps<ListItem<Row>>,
    'data' | 'keyExtractor' | 'renderItem' | 'getItemType'
  > {
  sections: readonly Section<Row>[] | undefined;
  keyExtractor: (row: Row) => string;
  renderItem: (info: {item: Row; index: number; section: Section<Row>}) => ReactNode;
  /** Returns the type of a row. The list reuses views only for rows of the same type. */
  getItemType?: (row: Row) => string;
}

/** An `AsyncList` whose rows are grouped under headings. Sections without rows are hidden. */
export function AsyncSectionList<Row>({
  sections,
  keyExtractor,
  renderItem,
  getItemType,
  rowInset = ROW_INSET,
  request,
  ...listProps
}: Props<Row>) {
  const rowCount = sections?.reduce((count, {data}) => count + data.length, 0);
  const listItems = sections?.flatMap((section): ListItem<Row>[] => [
    ...(section.title && section.data.length ? [{key: section.key, section}] : []),
    ...section.data.map((item, index) => ({
      key: `${section.key} ${keyExtractor(item)}`,
      section,
      row: {item, index},
    })),
  ]);
  return (
    <AsyncList
      placeholder={<PlaceholderRows hasHeading />}
      {...listProps}
      // `loadMore` needs the number of loaded rows, so headings must not be counted.
      request={{...request, loadMore: request.loadMore && (() => request.loadMore?.(rowCount))}}
      data={listItems}
      rowInset={0}
      keyExtractor={({key}) => key}
      getItemType={({row}) => (row ? (getItemType?.(row.item) ?? 'row') : 'heading')}
      renderItem={({item: {section, row}}) =>
        row ? (
          <View style={{paddingHorizontal: rowInset}}>{renderItem({...row, section})}</View>
        ) : (
          <SectionHeading endSlot={section.endSlot}>{section.title}</SectionHeading>
        )
      }
    />
  );
}
