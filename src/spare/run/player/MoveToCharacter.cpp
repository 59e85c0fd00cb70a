/*
 * Looks for the character once, by its tag, and then removes itself whether or not it found one.
 */
#include "spare/run/player/MoveToCharacter.h"
#include "progress/characters/CharacterContentManager.h"

REGISTER_TYPE(MoveToCharacter);

void MoveToCharacter::OnStart() {
    if (const Ref<Object> character = Scene::FindByTag(CharacterContentManager::LOADED_CHARACTER_TAG))
        GetObject().SetParent(character);
    Remove();
}
