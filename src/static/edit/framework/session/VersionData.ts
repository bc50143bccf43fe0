/** Version of the data that the editor writes; plans are stamped with it and older ones are read by their own rules. */
export class VersionData {
  version = '2.11.14.50';
  log = '增加自由框，自由固定亮';
}
