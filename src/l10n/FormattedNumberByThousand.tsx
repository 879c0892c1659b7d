import {thousandSuffix} from './thousandSuffix';

const numberFormat = new Intl.NumberFormat('en');

interface Props {
  value: number | string;
  /** The largest number that is shown in full. */
  suffixFrom?: number;
  showSuffix?: boolean;
}

/** Shows a number as "9,999" or "10K" in every language. Must be placed inside a `Text`. */
export function FormattedNumberByThousand({value, suffixFrom = 9999, showSuffix}: Props) {
  const {value: number, thousand, suffix} = thousandSuffix(value);
  return showSuffix || number > suffixFrom
    ? `${numberFormat.format(thousand)}${suffix}`
    : numberFormat.format(number);
}
