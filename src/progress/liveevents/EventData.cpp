#include "progress/liveevents/EventData.h"

namespace ZoltVrisk::Server {

REGISTER_TYPE(EventData);
DOWNLOADABLE(EventData);

const EventData::InterstitialData* EventData::EffectInterstitialData::GetInterstitial(std::string_view name) const {
    const auto found = std::ranges::find(interstitialDatas, name, &InterstitialData::name);
    return found == interstitialDatas.end() ? nullptr : &*found;
}

const EventData::PrefabData* EventData::EffectNewsfeedArticleData::GetCustomArticlePrefab(std::string_view name) const {
    const auto found = std::ranges::find(customArticlePrefabs, name, &PrefabData::name);
    return found == customArticlePrefabs.end() ? nullptr : &*found;
}

}
