#include "menus/liveevents/effects/EventEffectMainMenuBackground.h"
#include "progress/liveevents/EffectLoader.h"
#include "progress/liveevents/EventData.h"

namespace ZoltVrisk::Server {

REGISTER_EFFECT(EventEffectMainMenuBackground);

Ref<Object> EventEffectMainMenuBackground::MainMenuPrefab() const {
    const auto* block = FindBlock(AssetBundleData(), &EventData::effectMainMenuBackground);
    return block ? block->mainMenuPrefab : nullptr;
}

}
