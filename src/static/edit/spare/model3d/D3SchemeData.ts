/** A published model, as the request that publishes it names its fields. */
export class D3SchemeData {
  /** The plan behind the model. */
  frame_id = '';
  model_id = '';
  model_name = '';
  type_id = '';
  gc_id = '';
  sys_name = '';
  pro_name = '';

  // Its files.
  thumbnail = '';
  a3d = '';
  vrscene = '';
  contour = '';
  material = '';

  m_price = '';
  m_unit = '';
  // In mm.
  m_length = 0;
  m_width = 0;
  m_height = 0;
  saveType = '0';
}
