import { zipSync } from 'fflate';
import { GlbWriter } from '../../../src/shared/plans/GlbWriter';
import { handleLever, handlePlate, STEEL } from '../models/hardware';

/** The casement handle for the 3D view as a GLB file, in the coordinates of the design: the reference point at 0. */
export function handleModel(): Uint8Array {
  const writer = new GlbWriter();
  const steel = writer.addMaterial({ name: 'steel', ...STEEL });
  writer.addMesh('plate', handlePlate(), steel);
  writer.addMesh('hand_lever', handleLever(), steel); // viewers turn the mesh whose name begins like this
  return writer.write();
}

/** As the platform keeps models of hardware. */
export const packedHandle = (): Uint8Array => zipSync({ 'obj.glb': handleModel() }, { level: 9, mtime: '2027-01-01' });
