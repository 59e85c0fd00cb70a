/*
 * Registers the main menu background effect and looks up its prefab in the event's bundle data.
 * Callers must expect null, which is the result when no block is found.
 */
#include "online/liveevents/effects/menus/EventEffectMainMenuBackground.h"
#include "online/liveevents/EffectLoader.h"
#include "online/liveevents/EventData.h"

namespace ZoltVrisk::Server {

REGISTER_EFFECT(EventEffectMainMenuBackground);

Ref<Object> EventEffectMainMenuBackground::MainMenuPrefab() const {
    const auto* block = FindBlock(AssetBundleData(), &EventData::effectMainMenuBackground);
    return block ? block->mainMenuPrefab : nullptr;
}

}
