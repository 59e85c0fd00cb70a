/*
 * Both coroutines end at once, without waiting for anything in between.
 */
#include "spare/menus/characters/lists/DebugMenuCharacters.h"

Routine DebugMenuCharactersRolvo::SetupAfterFrame() { co_return; }

Routine DebugMenuCharacters::SetupRolvo() { co_return; }
