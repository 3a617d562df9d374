import { createHash } from 'node:crypto';
import { mkdirSync, rmSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { DatabaseSync, type SQLInputValue, type StatementSync } from 'node:sqlite';

import { stateOfFirm } from './gstin.ts';
import { schema } from './schema.ts';

export type Value = SQLInputValue | boolean | undefined;
type Prepared = { statement: StatementSync; booleans: string[] };

const bindable = (value: Value) => (typeof value === 'boolean' ? Number(value) : value === undefined ? null : value);

/** A row without its empty members: a form would take one for something that was entered. */
export const withoutEmpty = (row: object): Record<string, unknown> =>
  Object.fromEntries(Object.entries(row).filter(([, value]) => value !== null));

const SCHEMA_VERSION = createHash('sha256').update(schema).digest().readUInt32BE() >>> 1;

/**
 * The records of all areas in one SQLite database.
 * Columns declared BOOLEAN are handed over as true and false, as the replies need them, and so are
 * worked-out columns, which have no declared type, when their name asks for it.
 */
export class Records {
  readonly #file: string;
  readonly #beginning?: () => Uint8Array;
  #database: DatabaseSync;
  readonly #prepared = new Map<string, Prepared>();

  /** `beginning` gives the database with which a new file starts; without it there are only the empty tables. */
  constructor(file: string, beginning?: () => Uint8Array) {
    this.#file = file;
    this.#beginning = beginning;
    if (file !== ':memory:') mkdirSync(path.dirname(path.resolve(file)), { recursive: true });
    this.#database = this.#open();
    // A file written under another schema cannot be read any more: start it afresh.
    const { user_version } = this.row<{ user_version: number }>('PRAGMA user_version')!;
    if (user_version === SCHEMA_VERSION) return;
    if (user_version !== 0) console.log('The tables of the practice back end have changed: its records start afresh.');
    this.startAfresh();
  }

  #open() {
    const database = new DatabaseSync(this.#file, { timeout: 5000 });
    database.exec('PRAGMA journal_mode = WAL; PRAGMA foreign_keys = ON;');
    database.function('state_of', { deterministic: true }, stateOfFirm as (...values: SQLInputValue[]) => SQLInputValue);
    return database;
  }

  startAfresh() {
    const beginning = this.#beginning?.();
    this.close();
    if (this.#file !== ':memory:') {
      for (const end of ['', '-wal', '-shm']) rmSync(this.#file + end, { force: true });
      if (beginning) writeFileSync(this.#file, beginning);
    }
    this.#database = this.#open();
    if (beginning && this.#file === ':memory:') {
      this.#database.deserialize(beginning);
      this.#database.exec('PRAGMA foreign_keys = ON');
    }
    if (!beginning) this.#database.exec(`${schema}; PRAGMA user_version = ${SCHEMA_VERSION}`);
  }

  /** The whole database, as a new file would hold it. */
  asBytes() {
    return this.#database.serialize();
  }

  /** Everything that `action` writes is kept, or nothing if it throws. */
  together<Result>(action: () => Result): Result {
    this.#database.exec('BEGIN IMMEDIATE');
    try {
      const result = action();
      this.#database.exec('COMMIT');
      return result;
    } catch (error) {
      this.#database.exec('ROLLBACK');
      throw error;
    }
  }

  /** What `action` comes to. Nothing that it writes is kept. */
  undone<Result>(action: () => Result): Result {
    this.#database.exec('SAVEPOINT trial');
    try {
      return action();
    } finally {
      this.#database.exec('ROLLBACK TO trial; RELEASE trial');
    }
  }

  rows<Row>(sql: string, ...values: Value[]): Row[] {
    const { statement, booleans } = this.#prepare(sql);
    const rows: Record<string, unknown>[] = statement.all(...values.map(bindable));
    for (const row of rows) {
      for (const name of booleans) if (row[name] !== null) row[name] = row[name] !== 0;
    }
    return rows as Row[];
  }

  row<Row>(sql: string, ...values: Value[]): Row | undefined {
    return this.rows<Row>(sql, ...values)[0];
  }

  run(sql: string, ...values: Value[]) {
    return this.#prepare(sql).statement.run(...values.map(bindable));
  }

  /** Gives the new record's id. */
  insert(table: string, record: Record<string, Value>): number {
    const names = Object.keys(record);
    const { lastInsertRowid } = this.run(
      `INSERT INTO ${table} (${names.join(', ')}) VALUES (${names.map(() => '?').join(', ')})`,
      ...Object.values(record),
    );
    return Number(lastInsertRowid);
  }

  update(table: string, changes: Record<string, Value>, idName: string, id: number) {
    const assignments = Object.keys(changes).map((name) => `${name} = ?`);
    this.run(`UPDATE ${table} SET ${assignments.join(', ')} WHERE ${idName} = ?`, ...Object.values(changes), id);
  }

  close() {
    this.#prepared.clear();
    this.#database.close();
  }

  #prepare(sql: string): Prepared {
    const known = this.#prepared.get(sql);
    if (known) return known;
    const statement = this.#database.prepare(sql);
    const named = statement
      .columns()
      .filter(({ name, type }) => type === 'BOOLEAN' || (type === null && /^(is|in|has)_|_applicable$/.test(name)))
      .map(({ name }) => name);
    // Of two columns with one name there is one value: turned into a boolean twice, it would always be true.
    const prepared = { statement, booleans: Array.from(new Set(named)) };
    this.#prepared.set(sql, prepared);
    return prepared;
  }
}
