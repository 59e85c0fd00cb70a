#include "run/enemies/EnemyDatabase.h"

REGISTER_TYPE(EnemyDatabase);
