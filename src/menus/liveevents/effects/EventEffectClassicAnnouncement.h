#pragma once
#include "menus/liveevents/effects/AnnouncementEffect.h"
#include "progress/liveevents/EventData.h"

namespace ZoltVrisk::Server {

// Announces a live event with dialogs that are part of the game, not of the event's bundle. A dialog counts as shown
// once the player has closed it.
class EventEffectClassicAnnouncement : public AnnouncementEffect<GameServerAPI::EventEffectClassicAnnouncement> {
public:
    Ref<Texture> GetBannerIcon() const override { return Pictures().eventIcon; }
    std::string GetTextTitle() const override;

private:
    double ComingSoonHours() const override { return EffectNetworkData().comingSoonNotificationHours; }
    bool HasLastWord() const override;
    bool CanShowEventDialog() const override;
    void ShowEventDialog(EventDialogState state) override;

    void ShowStage(EventDialogState state);
    void ShowFailure();
    void OnDialogHidden();
    EventData::EffectClassicAnnouncementData Pictures() const;
    std::string TextOf(std::string_view pattern) const;

    std::optional<EventDialogState> m_openDialog;
};

}

using ZoltVrisk::Server::EventEffectClassicAnnouncement;
