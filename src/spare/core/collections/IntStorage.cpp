/*
 * Registers IntStorage with the engine; its accessors are defined inside the class.
 */
#include "spare/core/collections/IntStorage.h"

REGISTER_TYPE(IntStorage);
