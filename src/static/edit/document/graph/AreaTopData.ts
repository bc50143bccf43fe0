import { AreaData } from './AreaData';

/** The whole opening of a frame. */
export class AreaTopData extends AreaData {
  override get superArea(): AreaData {
    return this;
  }
}
