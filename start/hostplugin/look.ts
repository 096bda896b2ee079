import '../../kit/theme.css'
import '../../kit/parts.css'
