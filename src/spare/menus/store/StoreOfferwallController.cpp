/*
 * Only registers the component; its behaviour is in the header.
 */
#include "spare/menus/store/StoreOfferwallController.h"

REGISTER_TYPE(StoreOfferwallController);
