#include "meta/frontend/pages/SettingsControlsDisplayer.h"

REGISTER_TYPE(SettingsControlsDisplayer);
