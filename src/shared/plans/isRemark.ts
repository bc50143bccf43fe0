interface Answer {
  readonly editType?: string;
  readonly isOptionRequired?: boolean;
  readonly value?: unknown;
}

/** Whether somebody has written down what they like of an opening, such as “左边有空调管”: no other one has to have that. */
export const isRemark = ({ editType, isOptionRequired, value }: Answer): boolean =>
  editType === '2' && !isOptionRequired && Number.isNaN(Number(value));
