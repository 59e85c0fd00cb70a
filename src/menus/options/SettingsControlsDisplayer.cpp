#include "menus/options/SettingsControlsDisplayer.h"

REGISTER_TYPE(SettingsControlsDisplayer);
