import { TemplatePartData } from './TemplatePartData';

/** Base of the templates of parts that lie along an edge. */
export class TemplateEdgeData extends TemplatePartData {}
