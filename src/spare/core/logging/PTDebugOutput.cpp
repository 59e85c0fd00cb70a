/*
 * Logs two fixed configuration notes, one message each.
 */
#include "spare/core/logging/PTDebugOutput.h"

REGISTER_TYPE(PTDebugOutput);

void PTDebugOutput::LogUsefulNotes() {
    PushMessage("# WP8_USE_BETA_STORE = FALSE ");
    PushMessage("# WINDOWS_USE_XML_STORE = FALSE ");
}
