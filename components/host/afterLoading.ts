import { filter, firstValueFrom, type Observable } from 'rxjs'

/** The first answer of a stream that begins by saying that it is on its way. */
export const afterLoading = <Answer extends { kind: string }>(answers: Observable<Answer>): Promise<Exclude<Answer, { kind: 'loading' }>> =>
  firstValueFrom(answers.pipe(filter((answer): answer is Exclude<Answer, { kind: 'loading' }> => answer.kind !== 'loading')))
