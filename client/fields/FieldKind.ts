import type { Content } from '../core/frame/WallToWallPanel.ts'
import type { Field } from '../objects/record/FormDataModel.ts'
import type { Descriptor } from './Descriptor.ts'
import type { FieldEntry } from './FieldEntry.ts'

/** One way to show and enter a value. The first kind in the list that fits a field draws it. */
export interface FieldKind {
  /** "txtBox", "chkBox", "dateBox". */
  name: string
  /** Further style names of its label. */
  labelStyle?: string
  fits(field: Descriptor): boolean
  /** What its label belongs to, where the field's id is that of the element around several inputs. */
  inputId?(field: Descriptor): string
  /** The input alone, with the field's id; the panel with label and error stands around it. */
  draw(field: Descriptor, state: Field, entry: FieldEntry): Content
  /** At the right edge of the panel: what opens the input, or what can be done with its value. */
  mark?(field: Descriptor, state: Field, entry: FieldEntry): Content
  /** What a list says of its value, where that isn't the value itself; empty when it had better say nothing. No value has no words. */
  words?(value: string, field: Descriptor): string
  /** Of a kind whose fields hold several values in one text: each for itself. */
  valuesIn?(value: string): readonly string[]
  /** What a field means that nobody has touched, where that isn't nothing: a switch says no. */
  untouched?: string
  /** How an entry is kept once the user has left it. */
  tidy?(value: string, field: Descriptor): string
  /** Of kinds from rooms above: what is wrong with a value, in words; empty when nothing is. `came`: the value of the record at first. */
  faultOf?(value: string, came: string): string
  /** It is drawn again when the phone has lost its network or found one. */
  needsNetwork?: boolean
  /** What is typed becomes a chip when its user leaves the input, and the field gets higher. */
  grows?: boolean
  /** Whether two such fields share a line. */
  isShort?(field: Descriptor): boolean
}
