#include "spare/services/platform/plugins/QelboAndroid.h"

REGISTER_TYPE(QelboAndroid);
REGISTER_TYPE(PluginQelboAndroid);
