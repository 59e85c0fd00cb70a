#pragma once

#include "core/Engine.h"
#include "progress/characters/portraits/CharacterFullImageLoader.h"
#include "progress/store/StoreContent.h"

// Loads the picture of a store entry: a character's portrait, or a sprite from the store's atlas.
class StoreContentImageLoader {
public:
    Ref<Sprite> LoadSprite(const StoreContent::StoreEntry& entry);
    void UnloadSprite() { m_characterFullImageLoader.UnloadSprite(); }

private:
    CharacterFullImageLoader m_characterFullImageLoader;
};
