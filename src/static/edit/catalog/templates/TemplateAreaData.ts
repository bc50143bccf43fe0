import { TemplatePartData } from './TemplatePartData';

/** Base of the templates of parts that fill an area. */
export class TemplateAreaData extends TemplatePartData {}
