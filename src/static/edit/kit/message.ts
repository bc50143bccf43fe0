import 'element-plus/es/components/message/style/css';
import './kit.css';

export { ElMessage } from 'element-plus';
