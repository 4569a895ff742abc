/*
 * Serves one workbook writer, so successive requests add to the same rows.
 */
import { serve } from "./connection";
import { createWorkbookWriter } from "./workbook-writer";

serve(createWorkbookWriter());
