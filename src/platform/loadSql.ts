import initSqlJs, { type SqlJsStatic } from 'sql.js';
import wasm from 'sql.js/dist/sql-wasm-browser.wasm?url';

export const loadSql = (): Promise<SqlJsStatic> => initSqlJs({ locateFile: () => wasm });
