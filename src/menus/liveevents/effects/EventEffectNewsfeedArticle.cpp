#include "menus/liveevents/effects/EventEffectNewsfeedArticle.h"
#include "core/systems/ProcessManager.h"
#include "menus/news/NewsfeedGeneralAnnouncement.h"
#include "menus/news/NewsfeedSystem.h"
#include "progress/liveevents/EffectLoader.h"
#include "progress/liveevents/EventData.h"

namespace ZoltVrisk::Server {

REGISTER_EFFECT(EventEffectNewsfeedArticle);

void EventEffectNewsfeedArticle::OnEffectUpdated(EffectUpdateType type) {
    if (type == EffectUpdateType::InitialisedFromSaveData) m_articleSaveData.Read(ProgressData());
}

const GameServerAPI::GenericAnnouncement* EventEffectNewsfeedArticle::Announcement() const {
    const Message& article = EffectNetworkData();
    const bool isOne = article.articleType == GameServerAPI::NewsfeedArticle::GenericAnnouncement;
    return isOne && article.genericAnnouncement ? &*article.genericAnnouncement : nullptr;
}

Ref<Object> EventEffectNewsfeedArticle::CustomTemplate() const {
    const Message& article = EffectNetworkData();
    const auto* templates = FindBlock(AssetBundleData(), &EventData::effectNewsfeedArticle);
    if (article.articleType != GameServerAPI::NewsfeedArticle::CustomPrefab || !article.customPrefab || !templates)
        return {};
    const auto* named = templates->GetCustomArticlePrefab(article.customPrefab->assetName.value_or(""));
    return named ? named->prefab : nullptr;
}

Ref<Object> EventEffectNewsfeedArticle::GenerateArticlePrefab() {
    if (const Ref<Object> custom = CustomTemplate()) return custom->Copy();
    const auto* announcement = Announcement();
    if (!announcement) return {};

    const NewsfeedSystem& newsfeed = *ProcessManager::GetSystem<NewsfeedSystem>();
    const auto source =
        announcement->storeButton ? newsfeed.StoreGeneralAnnouncement() : newsfeed.GeneralAnnouncement();
    if (!source) return {};
    NewsfeedGeneralAnnouncement& article = CopyOf(*source);
    article.SetText(announcement->headerLocID.value_or(""), announcement->bodyLocID.value_or(""));
    return article.GetObject();
}

bool EventEffectNewsfeedArticle::ArticleHasBeenRead() const {
    return m_articleSaveData->NewsfeedArticleRead || (!Announcement() && !CustomTemplate());
}

void EventEffectNewsfeedArticle::SetArticleRead() {
    if (m_articleSaveData.Set(&EffectNewsfeedArticleSaveData::NewsfeedArticleRead)) NotifyEffectUpdate();
}

}
