/*
 * Keeps one class-wide table of views, in which the first view under a name stays until it is
 * removed.
 */
import { Holder } from '../core/Holder';
import { Manager } from '../core/Manager';
import { ArgumentNotNullError } from '../errors/errors';

/** Views by name, for all controllers. */
export class ViewManager extends Manager {
  static readonly VIEWS = new Holder<object>();

  /** False when the name is taken. */
  static registView(name: string, view: object): boolean {
    // Throws for an empty name or a missing view, so a false result can only mean that the name is
    // taken.
    if (!name || !view) throw new ArgumentNotNullError('$name', '$view');
    return ViewManager.VIEWS.registData(name, view);
  }

  static removeView(name: string): boolean {
    return ViewManager.VIEWS.removeData(name);
  }

  static retrieveView(name: string): object | undefined {
    return ViewManager.VIEWS.retrieveData(name) || undefined;
  }
}
