/*
 * Answers the page's messages inside a worker, with one handler, and so one current document, for
 * the worker's whole life.
 */
import { serve } from "./connection";
import { createPdfWriter } from "./pdf-writer";

serve(createPdfWriter());
