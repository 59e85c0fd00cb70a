/*
 * Registers the component's type; the list itself needs no further code.
 */
#include "spare/run/enemies/EnemyDatabase.h"

REGISTER_TYPE(EnemyDatabase);
