// The stand-in phone has to be there before the client looks for one.
import '../standin/phone/phone.ts'
import './MobileZyn.ts'
