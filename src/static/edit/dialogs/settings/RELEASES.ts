/** Version of the editor that the settings name. */
export const VERSION = 'V1.0.1.2';

/** What each version has brought, newest first. */
export const RELEASES = `V1.0.1.2 2027-01-01
1. [功能] 颜色、玻璃、纱网、防盗网和五金按图片选择，可应用到所有位置。
2. [功能] 可导入现场照片和标记图片，并移动、缩放、旋转。
3. [功能] 方案和订单可按打印模板打印。
4. [优化] 修改尺寸、颜色和五金后只刷新变化的部分。`;
