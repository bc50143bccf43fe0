/** How the editor was entered from the page that hosts it. */
export class D3InvokeType {
  static readonly MAX3D = 0;
  static readonly EDIT = 1;
  static readonly HOME = 2;
  static readonly SELECT = 3;
  static readonly WALL = 4;
  static readonly MENNU = 5;
  static readonly ORDER = 6;
  static readonly ALONE = 7;
}
