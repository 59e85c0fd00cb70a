#pragma once
#include "progress/collectables/CollectableSpacing.h"
#include "progress/liveevents/EventBehaviours.h"
#include "progress/liveevents/EventData.h"
#include "progress/liveevents/dialogs/EventDialogContext.h"
#include "progress/liveevents/effects/EffectProgress.h"
#include "progress/liveevents/effects/EventCardWeights.h"

class DialogContent_ServerEventPrefab;

namespace ZoltVrisk::Server {

struct EffectTrackCardsSaveData {
    bool HasShownComingSoonNotification = false, HasShownInProgressNotification = false, NewsfeedArticleRead = false;

    DESCRIBE(EffectTrackCardsSaveData, void, HasShownComingSoonNotification, HasShownInProgressNotification,
             NewsfeedArticleRead)
};

// Puts character cards on the track during a live event. The CharacterCardSystem chooses the characters by this
// effect's weights.
class EventEffectTrackCards : public NetworkEventEffect<GameServerAPI::EventEffectTrackCards>,
                              public IEventBannerProvider,
                              public IEventEffectNewsfeedArticle {
public:
    const EventCardWeights& CardWeights() const { return m_weights; }
    CollectableSpacing GetCurrentDistanceParameters() const;
    int MaxDailyTrackCardDrops() const { return EffectNetworkData().maxDailyTrackCardDrops; } // 0: no cap
    std::vector<GameServerAPI::ExtraCardDrops> ExtraDailyTrackCardDrops() const;
    bool EnableEventDialogs() const { return EffectNetworkData().enableEventDialogs; }

    bool CanEventProgressToNextState(EventStatus current, EventStatus next) const override;
    void OnParentEventAction(Event& event, EventActions action) override;

    bool ShouldShowMainMenuEventBanner() const override;
    void ShowDialogFromEventBanner() override;
    Ref<Texture> GetBannerIcon() const override { return Assets() ? Assets()->bannerIcon : nullptr; }
    std::string GetTextTitle() const override;

    Ref<Object> GenerateArticlePrefab() override;
    int ArticleWeighting() const override { return EffectNetworkData().newsfeedWeighting; }
    bool ArticleHasBeenRead() const override { return m_saveData->NewsfeedArticleRead || !DialogParameters(); }
    void SetArticleRead() override { UpdateProgressFlag(&EffectTrackCardsSaveData::NewsfeedArticleRead); }

private:
    void OnEffectUpdated(EffectUpdateType type) override;
    std::string SerialiseEffectProgress() override { return m_saveData.Text(); }
    void UpdateProgressFlag(bool EffectTrackCardsSaveData::* flag);

    const EventData::EffectTrackCardsData* Assets() const;
    Ref<DialogContent_ServerEventPrefab> DialogParameters() const;
    bool CanShow(EventDialogState state) const;
    Routine ShowComingSoonDialogWhenReady();
    Routine ShowInProgressDialogWhenReady();
    void ShowEventDialog(EventDialogState state);
    EventDialogContext CreateDialogContext(EventDialogState state) const;

    EventCardWeights m_weights;
    EffectProgress<EffectTrackCardsSaveData> m_saveData;
    Ref<Running> m_pendingDialog;
};

}

using ZoltVrisk::Server::EventEffectTrackCards;
