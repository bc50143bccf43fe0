import { posix } from 'node:path';
import ts from 'typescript';
import { ALIASES } from '../aliases';

export interface Import {
  /** A file of the project, or the name of a package. */
  to: string;
  line: number;
  /** Loaded when the code asks for it, not together with this file. */
  later: boolean;
}

export interface Source {
  file: string;
  /** What is there at run time: type imports aren't. */
  imports: Import[];
  /** By its name in this file, where an imported value comes from. */
  imported: Map<string, { to: string; name: string }>;
  /** The names that loading the file reads, each with its first line. */
  needed: Map<string, number>;
  classes: Class[];
  /** The names that make up a class or constant: `record` and `PartData` of `record(PartData, …)`. */
  origins: Map<string, string[]>;
}

export interface Class {
  name: string;
  /** Fields that are written after the base constructor has run. */
  fields: { name: string; line: number }[];
}

type Resolve = (from: string, to: string) => string | null;

/** @param resolve the file that an import's text leads to, or null for a package */
export function readSource(file: string, text: string, resolve: Resolve): Source {
  const isView = file.endsWith('.vue');
  const source = new SourceReader(file, isView ? scriptsOf(text) : text, resolve).read();
  if (isView) source.needed.clear(); // its script runs when the component is built
  return source;
}

class SourceReader {
  private readonly tree: ts.SourceFile;
  private readonly source: Source;

  constructor(
    file: string,
    private readonly code: string,
    private readonly resolve: Resolve,
  ) {
    this.tree = ts.createSourceFile(file, code, ts.ScriptTarget.Latest, false);
    this.source = { file, imports: [], imported: new Map(), needed: new Map(), classes: [], origins: new Map() };
  }

  read(): Source {
    for (const statement of this.tree.statements) {
      if (ts.isImportDeclaration(statement)) this.readImport(statement);
      else if (ts.isExportDeclaration(statement)) {
        if (!statement.isTypeOnly) this.addImport(statement, statement.moduleSpecifier);
      } else if (!ts.isInterfaceDeclaration(statement) && !ts.isTypeAliasDeclaration(statement))
        this.readCode(statement);
    }
    return this.source;
  }

  private lineOf(node: ts.Node): number {
    return this.tree.getLineAndCharacterOfPosition(node.getStart(this.tree)).line + 1;
  }

  // --- imports ---

  private addImport(node: ts.Node, specifier: ts.Node | undefined, later = false): string | null {
    if (!specifier || !ts.isStringLiteralLike(specifier)) return null;
    const to = this.resolve(this.source.file, specifier.text) ?? specifier.text;
    this.source.imports.push({ to, line: this.lineOf(node), later });
    return to;
  }

  private readImport(node: ts.ImportDeclaration): void {
    const { imported } = this.source;
    const clause = node.importClause;
    const named = clause?.namedBindings;
    const names = named && ts.isNamedImports(named) ? named.elements.filter((e) => !e.isTypeOnly) : [];
    if (clause?.phaseModifier === ts.SyntaxKind.TypeKeyword) return;
    if (clause && !clause.name && named && ts.isNamedImports(named) && !names.length) return;
    const to = this.addImport(node, node.moduleSpecifier);
    if (!to) return;
    for (const { name, propertyName } of names) imported.set(name.text, { to, name: (propertyName ?? name).text });
    if (clause?.name) imported.set(clause.name.text, { to, name: 'default' });
    if (named && ts.isNamespaceImport(named)) imported.set(named.name.text, { to, name: '*' });
  }

  private readLater(node: ts.Node): void {
    if (ts.isCallExpression(node) && node.expression.kind === ts.SyntaxKind.ImportKeyword)
      this.addImport(node, node.arguments[0], true);
    ts.forEachChild(node, (child) => this.readLater(child));
  }

  // --- what else a file says ---

  private readCode(statement: ts.Statement): void {
    const { imported, needed, origins } = this.source;
    if (ts.isClassDeclaration(statement)) this.readClass(statement);
    if (ts.isVariableStatement(statement))
      for (const { name, initializer } of statement.declarationList.declarations)
        if (ts.isIdentifier(name)) origins.set(name.text, namesIn(initializer));
    readNames(statement, (name) => {
      if (imported.has(name.text) && !needed.has(name.text)) needed.set(name.text, this.lineOf(name));
    });
    if (this.code.includes('import(')) this.readLater(statement);
  }

  private readClass(node: ts.ClassLikeDeclaration): void {
    const name = node.name?.text ?? 'class';
    const fields = node.members
      .filter(ts.isPropertyDeclaration)
      .filter((field) => !isStatic(field) && !isDeclared(field))
      .map((field) => ({ name: field.name.getText(this.tree), line: this.lineOf(field) }));
    this.source.classes.push({ name, fields });
    this.source.origins.set(name, namesIn(baseOf(node)));
  }
}

/** Collects the names that are read as soon as the node is reached; the insides of functions wait. */
function readNames(node: ts.Node | undefined, found: (name: ts.Identifier) => void): void {
  if (!node || ts.isTypeNode(node) || ts.isFunctionLike(node)) return;
  if (ts.isIdentifier(node)) found(node);
  else if (ts.isPropertyAccessExpression(node)) readNames(node.expression, found);
  else if (ts.isPropertyAssignment(node)) {
    if (ts.isComputedPropertyName(node.name)) readNames(node.name, found);
    readNames(node.initializer, found);
  } else if (ts.isClassLike(node)) readClassNames(node, found);
  else ts.forEachChild(node, (child) => readNames(child, found));
}

function readClassNames(node: ts.ClassLikeDeclaration, found: (name: ts.Identifier) => void): void {
  readNames(baseOf(node), found);
  for (const member of node.members) {
    if (ts.isClassStaticBlockDeclaration(member)) readNames(member.body, found);
    else if (ts.isPropertyDeclaration(member) && isStatic(member)) readNames(member.initializer, found);
  }
}

function namesIn(node: ts.Node | undefined): string[] {
  const names: string[] = [];
  readNames(node, (name) => names.push(name.text));
  return names;
}

/** The script blocks of a Vue file, on their own lines. */
function scriptsOf(text: string): string {
  const blank = (part: string): string => part.replace(/[^\n]/g, '');
  let code = '';
  let end = 0;
  for (const match of text.matchAll(/(<script[^>]*>)([^]*?)<\/script>/g)) {
    const start = match.index + match[1]!.length;
    code += blank(text.slice(end, start)) + match[2]!;
    end = start + match[2]!.length;
  }
  return code;
}

/** Turns the text of an import into one of the project's files. */
export function resolver(files: ReadonlyMap<string, unknown>) {
  return (from: string, to: string): string | null => {
    const [first = ''] = to.split('/', 1);
    const path = to.startsWith('.')
      ? posix.join(posix.dirname(from), to)
      : first in ALIASES
        ? ALIASES[first] + to.slice(first.length)
        : null;
    if (!path) return null;
    return ['', '.ts', '.mjs', '/index.ts'].map((end) => path + end).find((file) => files.has(file)) ?? path;
  };
}

function baseOf(node: ts.ClassLikeDeclaration): ts.Expression | undefined {
  return node.heritageClauses?.find((clause) => clause.token === ts.SyntaxKind.ExtendsKeyword)?.types[0]?.expression;
}

function isStatic(node: ts.PropertyDeclaration): boolean {
  return !!node.modifiers?.some((m) => m.kind === ts.SyntaxKind.StaticKeyword);
}

function isDeclared(node: ts.PropertyDeclaration): boolean {
  return !!node.modifiers?.some(
    (m) => m.kind === ts.SyntaxKind.DeclareKeyword || m.kind === ts.SyntaxKind.AbstractKeyword,
  );
}
