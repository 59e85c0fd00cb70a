/*
 * Registers the asset base class whose equality rests on a GUID.
 */
#include "core/config/ScriptableObjectWithGuid.h"

REGISTER_TYPE(Quovell::ScriptableObjectWithGuid);
